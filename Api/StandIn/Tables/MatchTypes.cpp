/*
 * Builds the list of match types, with the maps, stakes and gains of each. Free makes a complete
 * row, Staked changes one of these into a row for gold, In puts a row into a directory, and Row
 * pairs it with its key. The rows copy the lists of maps and gains when the program starts, so
 * those have to stand above matchTypes in this file. RewardFor and PrizeFor compute from these
 * rows.
 */
#include "Api/StandIn/Tables/Tables.h"
#include "Match.Shared/Siege.h"

namespace Quarnel::Api::StandIn::Tables {
using Mode = GSMatchMode;

static const List<Text> openMaps{{"Map_01", "Map_Meadows", "Map_Courtyard", "Map_Islands", "Map_Steelworks",
                                  "Map_Old_Town", "Map_Fort", "Map_Marsh", "Map_Maze"}};
static const List<Text> mapsForTwoTeams{{"Team_Lakeside", "Team_Quarry", "Team_Two_Forts", "Team_Long_Field"}};

// Gains by place: a team is the first or the second one.
using Places = List<std::int32_t>;
// Alone there is a gain for each of the six places, in teams only for two. RewardFor takes the
// last number for whoever leaves, so that should stay the worst of its row.
static const Places rating{{24, 12, 6, 0, -6, -12}}, ratingOfTeams{{24, -12}};
static const Places stakedRating{{30, 15, 5, -5, -12, -20}}, stakedRatingOfTeams{{30, -20}};
// Sixth place adds nothing, but a player who stays to the end still has the 85 for taking part and
// 120 for each kill.
static const Places experience{{680, 400, 250, 120, 60, 0}}, experienceOfTeams{{680, 120}};

// Taken from the rules of the match itself, so that the two can't differ. Free puts it into each
// of its rows, whatever the mode.
static const GSCaptureBaseSettings siege{.BaseHealth = Match::Siege::BaseHealth,
                                         .TeamRespawnCount = Match::Siege::TeamRespawnCount};

static const char* PictureOf(Mode mode) {
  return mode == Mode::CaptureFlag ? "mode-flag" : mode == Mode::CaptureBase ? "mode-base" : "mode-quick";
}
// For experience alone.
static MatchModeConfig Free(const char* key, const char* title, Mode mode) {
  // Everything that depends on teams follows from this. A TeamsCount of 1 stands for everybody
  // alone, and PrizeFor then gives the whole pool to one winner.
  const bool inTeams = mode != Mode::Deathmatch;
  return {.Enabled = true,
          .Maps = inTeams ? mapsForTwoTeams : openMaps,
          .GroupSize = 6,
          .RequireRealTank = true,  // any, also the free one
          .FreeTankSupport = true,
          .Bids = {{0}},
          .CaptureBaseSettings = siege,
          .TeamsCount = inTeams ? 2 : 1,
          .MatchMode = mode,
          .TankStats = "fm",
          .RatingForUser = true,
          .RatingConfig = MatchRatingConfig{.ForPosition = inTeams ? ratingOfTeams : rating, .PerKill = 2},
          .ExpConfig =
              MatchExpConfig{
                  .PerKill = 120, .ForPosition = inTeams ? experienceOfTeams : experience, .ForParticipation = 85},
          ._Client =
              MatchModeClientDescription{.DisplayName = title, .Term = key, .Image = PictureOf(mode), .Visible = true}};
}
// For gold, with a tank of one's own.
static MatchModeConfig Staked(const char* key, const char* title, Mode mode) {
  // What isn't changed below stays as in a free match: maps, group size, experience and the 2
  // points of rating for a kill.
  MatchModeConfig row = Free(key, title, mode);
  // Without RatingForUser the gain goes to the tank's rating instead of the player's.
  row.FreeTankSupport = row.RatingForUser = false;
  row.RequireFuel = row.RequireDurability = row.RequireBid = true;
  row.FuelCost = 1;
  row.Bids = {{*Decimal::parse("0.5"), 1, 5, 25, 100, stakeOfNobody}};
  // Apply compares with this very word; with any other the battle would count among the free ones.
  row.TankStats = "rft";
  row.RatingConfig->ForPosition = mode == Mode::Deathmatch ? stakedRating : stakedRatingOfTeams;
  if (mode == Mode::Deathmatch)
    row._Client->Image = "mode-treasure";
  return row;
}
// The directory is the key of a row made by Directory. The row needs its _Client already, which
// Free and Staked provide.
static MatchModeConfig In(const char* directory, MatchModeConfig row) {
  row._Client->ParentGroup = directory;
  return row;
}
static MatchModeConfig Directory(const char* key, const char* title) {
  return {.Enabled = true,
          ._Client = MatchModeClientDescription{
              .Group = true, .DisplayName = title, .Term = key, .Image = "mode-range", .Visible = true}};
}
// The key is read from the row, so that it can't differ from the Term inside it.
static std::pair<std::string, MatchModeConfig> Row(MatchModeConfig row) { return {*row._Client->Term, row}; }

const std::vector<std::pair<std::string, MatchModeConfig>> matchTypes{
    Row(Free("fast_match", "Quick battle", Mode::Deathmatch)),
    Row(Staked("death_match", "Treasure race", Mode::Deathmatch)),
    Row(Staked("capture_the_flag", "Flag hunt", Mode::CaptureFlag)),
    Row(Staked("base_capture", "Base siege", Mode::CaptureBase)),
    Row(Directory("training", "Training")),
    Row(In("training", Free("training_flag", "Flag training", Mode::CaptureFlag))),
    Row(In("training", Free("training_base", "Base training", Mode::CaptureBase)))};
// Parsed from text, because a tenth has no exact binary fraction and prizes are computed from it.
const Decimal commission = *Decimal::parse("0.1");
const std::vector<int> searching{2, 31, 8, 3, 1, 0};
}  // namespace Quarnel::Api::StandIn::Tables
