/*
 * Lists the other players of the little world, and the visitors, match offers and server regions
 * that go with them. It is data without any logic: each person has an id, and the list of visitors
 * refers to people by it. The offers refer in the same way to the keys of matchTypes. A changed id
 * or key therefore has to be changed in each of these places, as the compiler sees only strings.
 */
#include "Api/StandIn/Tables/Tables.h"

namespace Quarnel::Api::StandIn::Tables {
using enum Presence;
using enum Answer;
using enum Habit;

// The values go by position, so a habit can only be given after an answer; rows that end earlier
// leave the rest to the defaults of Person. Here a habit stands only beside Accepts. The first
// four rows are in no order of rating, while the others go down from 144630 to 1240, so a ranking
// has to sort them. Ids are unique, but some are also names of tanks, like "marten". Nicknames may
// have 40 characters or Cyrillic letters, which take two bytes each in UTF-8.
const std::vector<Person> people{
    // id, nickname, tanks, rating, kills, best tank, its rating, picture, presence, answer, habit in a group
    {"anna", "Anna", 7, 21400, 960, "Marten", 2140, 2, Online, Accepts, Offers},
    {"boris", "Boris", 3, 8600, 310, "Bracken", 860, 3, Online, Declines},
    {"clara", "Clara", 4, 13200, 512, "Whelk", 1320, 4, Online, Never},
    {"dmitri", "Dmitri", 2, 4100, 188, "Sorrel", 410, 0, Offline},
    {"ysolde", "Ysolde", 7, 144630, 4214, "Thunderhead", 48210, 2, Online, Accepts, Offers},
    {"kettle", "OldRustyKettle16", 11, 142978, 3950, "Old Thunderbolt of the Northern Marshes", 47985, 4, Online,
     Accepts, HandsOver},
    {"medved", "Медведь", 14, 130406, 3877, "Кремень", 44120, 1, ComesAndGoes, Accepts, Offers},
    {"quiet-oak", "Quiet_Oak", 23, 116691, 3702, "Hornbeam", 39874, 3, Plays},
    {"ladybird", "ladybird_7", 9, 113398, 3610, "Vesper", 39102, 2, Searches},
    {"bolt", "Bolt", 4, 105095, 3344, "Gudgeon", 36660, 1, Online, Accepts, Leaves},
    {"nemov", "Капитан_Немов", 16, 97240, 3120, "Marten", 35018, 4, Online, Accepts, Kicks},
    {"sable", "Sable", 8, 88393, 2904, "Ironbark", 31744, 0, Online},
    {"wren", "Wren_North", 12, 85154, 2811, "Lynx", 30990, 3, Offline},
    {"dub", "Тихий_Дуб", 6, 76590, 2540, "Basalt", 28461, 1, ComesAndGoes},
    {"ash", "Ash", 5, 72130, 2390, "Tamarack", 27300, 0, Online, Declines},
    {"mx", "mx", 1, 67004, 2207, "Kestrel", 25917, 2, Online},
    {"halloway", "Halloway", 10, 64308, 2118, "Alder", 25344, 3, Offline},
    {"dubrava", "Дубрава", 13, 61717, 2040, "Громобой", 24806, 4, Online},
    {"pim", "Pim", 3, 52667, 1745, "Sorrel", 22115, 0, Plays},
    {"avalanche", "GentleAvalanche", 21, 50355, 1660, "Tamarack", 21670, 1, Online, Accepts, Leaves},
    {"oriel", "Oriel", 6, 44662, 1480, "Whelk", 20098, 2, Offline},
    {"sonya", "Соня", 4, 41756, 1377, "Bracken", 19455, 3, Online, Accepts, Offers},
    {"nettle", "Nettle_and_Thorn", 17, 38574, 1270, "Alder", 18720, 4, Online, Never},
    {"tov", "Tov", 2, 35146, 1163, "Lynx", 17903, 0, Searches},
    {"hollyhock", "Hollyhock_York", 16, 31077, 1024, "Hornbeam", 15480, 3, Online, Accepts, Offers},
    {"sorrel", "Sorrel_and_Ash", 19, 28450, 940, "Sorrel", 12760, 1, Online},
    {"kremen", "Кремень", 12, 26310, 871, "Кремень", 11245, 4, Online, Accepts, Offers},
    {"willow", "WillowBarkTea_12", 31, 24800, 820, "Vesper", 9870, 2, Online},
    {"nails", "Nails", 3, 19240, 636, "Ironbark", 7310, 1, Offline, Never},
    {"romashka", "Ромашка_1987", 3, 16025, 530, "Gudgeon", 5120, 2, Online, Accepts, Offers},
    {"marten", "Marten", 5, 12890, 427, "Marten", 3980, 0, Offline},
    {"wojciech", "Wojciech_Nowak", 118, 11470, 380, "Thunderhead", 3105, 4, Online},
    {"gvozd", "Ян_Гвоздь", 2, 9080, 300, "Whelk", 2460, 3, ComesAndGoes},
    {"kestrel", "Kestrel_07", 9, 7765, 257, "Kestrel", 1790, 1, Plays},
    {"maximilian", "Maximilian_Brandt_Hoffmann_the_Second_07", 8, 5310, 176, "Basalt", 980, 0, Online, Declines},
    {"tolya", "Толя", 1, 1240, 41, "Gudgeon", 120, 2, Online, Accepts, Offers}};

// Ids from the list above, nobody twice. All of them are people who accept.
const std::vector<std::string> visitors{"sonya",  "anna",  "medved", "ysolde",  "hollyhock",
                                        "kremen", "tolya", "kettle", "romashka"};
// Each Bid is one of the stakes that its match type allows: 5 and 1 are among those of Staked. The
// training has none, as its only stake is 0. At 5, each of the three winners of a flag hunt would
// get 9.
const std::vector<SearchMatchRequestDto> offers{
    {.Type = "capture_the_flag", .Bid = 5}, {.Type = "training_base"}, {.Type = "base_capture", .Bid = 1}};

// The ping is handed over as text in PingUrl, not as an address, and isn't always a number: the
// last region has "never". Whoever reads it has to cope with that.
static ClientGameServerInfoDto Region(const char* name, const char* ping, int priority, int load) {
  return {.Region = name, .PingUrl = ping, .Priority = priority, .Load = load};
}
// The priorities rise from 1 to 5 in the order of the list, which doesn't follow the pings: the
// third region has 64, the second 112.
const std::vector<ClientGameServerInfoDto> regions{
    Region("Europe", "38", 1, 18), Region("North America East", "112", 2, 55), Region("Сибирь", "64", 3, 22),
    Region("Asia Pacific", "187", 4, 100), Region("South America", "never", 5, 0)};
}  // namespace Quarnel::Api::StandIn::Tables
