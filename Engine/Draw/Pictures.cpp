/*
 * Reads the index of the pictures for one scale at once and the atlases it names beside the frame
 * loop, then hands out their bitmaps as they get ready. A new scale comes in two steps: `useScale`
 * prepares the next index and starts its files, and `changed` puts them in use once none is still
 * being read, so it has to be called regularly. One atlas has free rows on top, from which
 * `reserve` gives out room; when they are full, it goes on with fresh bitmaps. Pictures, files,
 * free room and dot belong to one scale and are exchanged together.
 */
#include "Engine/Draw/Pictures.h"
#include <algorithm>
#include <cmath>
#include <span>
#include "Engine/Application/Files.h"
#include "Engine/Base/Log.h"
#include "Engine/Base/Text.h"
#include "Engine/Tasks/Workers.h"

namespace eng {
static constexpr std::string_view kIndex = "pictures@", kEnd = ".txt";

Pictures::Pictures() : Pictures(besideProgram("Pictures")) {}
Pictures::Pictures(std::filesystem::path folder) : folder_(std::move(folder)) {
  for (const auto& entry : std::filesystem::directory_iterator(folder_)) {
    const std::string name = entry.path().filename();
    if (name.starts_with(kIndex) && name.ends_with(kEnd))
      if (const auto scale =
              numberIn<float>(std::string_view(name).substr(kIndex.size(), name.size() - kIndex.size() - kEnd.size())))
        scales_.push_back(*scale);
  }
  if (scales_.empty())
    throw std::runtime_error(folder_.string() + " has no pictures");
  std::ranges::sort(scales_);
  // Nothing is in use yet, so a bad index ends the constructor with an error, and a good one is
  // taken without waiting.
  useScale(1);
}

void Pictures::useScale(float pixelsPerUnit) {
  for (;;) {
    // The file names have three decimals, so 1.3334 has to find 1.333 and not the next larger
    // scale.
    const auto found = std::ranges::lower_bound(scales_, pixelsPerUnit - 0.001f);
    const float scale = found == scales_.end() ? scales_.back() : *found;
    // Back to what is in use: the set that was on its way is dropped, and the next test returns.
    if (scale == scale_)
      next_.reset();
    if (scale == (next_ ? next_->scale : scale_))
      return;
    try {
      next_ = indexFor(scale);
      break;
    } catch (const std::exception& problem) {  // the folder was made anew while the program runs
      if (scale_ == 0)
        throw;
      logWarning("Some pictures can't be used: {}", problem.what());
      // The scale in use has returned above, so it is never erased here and the list can't become
      // empty.
      std::erase(scales_, scale);
    }
  }
  // With nothing on show there is nothing to go on with, so the new set is used now and its files
  // are read on demand.
  const bool showsAny = std::ranges::any_of(files_, [](const File& file) { return file.bitmap != nullptr; });
  if (!showsAny || the<Workers>().threads == 0)
    return useNext();
  for (File& file : next_->files)
    begin(file);
}
bool Pictures::changed() {
  if (next_ && std::ranges::none_of(next_->files, [](const File& file) { return file.reading.running(); }))
    useNext();
  return std::exchange(changed_, false);
}
Pictures::Index Pictures::indexFor(float scale) const {
  Index index = readIndex(folder_ / fmt::format("{}{:.3f}{}", kIndex, scale, kEnd), scale);
  // Pointers from `find` outlive the change. A picture that kept its old sizes would point with
  // them into the wrong files.
  for (const auto& [name, picture] : pictures_)
    if (!index.pictures.contains(name))
      throw std::runtime_error(fmt::format("the new ones lack '{}'", name));
  return index;
}
// The sizes of a picture hold positions in `files_`, so both must change in one go. Free room and
// dot lie in the old atlas and are made again when next needed.
void Pictures::useNext() {
  for (auto& [name, picture] : next_->pictures)
    pictures_[name] = std::move(picture);  // in its old place, which others point to
  files_ = std::move(next_->files);
  scale_ = next_->scale;
  next_.reset();
  free_ = {};
  dot_ = {};
  changed_ = true;
}

// Every line: name, width and height in units, edge, file, and x, y, width and height there.
Pictures::Index Pictures::readIndex(const std::filesystem::path& path, float scale) {
  Index index{.scale = scale};
  const auto text = readFile(path);
  if (!text)
    throw std::runtime_error(path.string() + " can't be read");
  for (const std::string_view line : split(trimmed(*text), '\n')) {
    const auto words = split(line, ' ');
    float numbers[7] = {};
    bool good = words.size() == 9;
    for (std::size_t i = 0; good && i < 7; ++i) {
      // Word 4 is the file and no number: i = 2 reads word 3, and i = 3 reads word 5.
      const auto number = numberIn<float>(words[i < 3 ? i + 1 : i + 2]);
      good = number.has_value();
      numbers[i] = number.value_or(0);
    }
    if (!good)
      throw std::runtime_error(fmt::format("{}: can't read '{}'", path.string(), line));
    const auto [width, height, edge, x, y, w, h] = numbers;
    // Lines with the same name add sizes to one picture; its edge is that of the last line.
    Picture& picture = index.pictures[std::string(words[0])];
    picture.name = words[0];
    picture.edge = edge;
    // New files go to the end, so the positions that earlier sizes have stored stay right.
    auto file = std::ranges::find(index.files, words[4], &File::name);
    if (file == index.files.end())
      file = index.files.insert(file, {.name = std::string(words[4])});
    file->parts.push_back({x, y, w, h});
    picture.sizes.push_back(
        {.size = {width, height}, .part = {x, y, w, h}, .file = static_cast<std::size_t>(file - index.files.begin())});
  }
  for (auto& [name, picture] : index.pictures) {
    std::ranges::sort(picture.sizes, {}, [](const Picture::Size& s) { return s.size.y; });
    picture.size = picture.sizes.back().size;
  }
  // Only the file with the most pictures gets free rows: 768 of them at scale 1.5.
  if (!index.files.empty())
    std::ranges::max_element(index.files, {}, [](const File& file) { return file.parts.size(); })->free =
        static_cast<int>(512 * scale);
  return index;
}
const Picture* Pictures::find(std::string_view name) {
  if (const auto found = pictures_.find(name); found != pictures_.end())
    return &found->second;
  // The insertion succeeds just once for each name, which keeps a picture missing in every frame
  // from filling the log.
  if (!name.empty() && missing_.insert(std::string(name)).second)
    logWarning("There is no picture '{}'", name);
  return nullptr;
}

Pictures::File& Pictures::home() { return *std::ranges::max_element(files_, {}, &File::free); }

// Repeats the border of a part around it. Where edges fall between pixels, neighbours would else show what lies below.
static void extendBorder(Bitmap& bitmap, const Rect& part) {
  // Parts are measured from below, rows from above: in a bitmap 100 high, a part with y 10 and
  // height 20 covers rows 70 to 89.
  const int left = static_cast<int>(part.x), right = static_cast<int>(part.right()) - 1;
  const int top = bitmap.height - static_cast<int>(part.top()), bottom = bitmap.height - 1 - static_cast<int>(part.y);
  for (int y = std::max(0, top - 1); y <= std::min(bottom + 1, bitmap.height - 1); ++y) {
    const std::uint32_t* from = bitmap.row(std::clamp(y, top, bottom));
    std::uint32_t* to = bitmap.row(y);
    // Inside the part a row is its own source and needs just its two sides. The rows above and
    // below are copied whole, corners included.
    if (from != to)
      std::copy(from + left, from + right + 1, to + left);
    if (left > 0)
      to[left - 1] = from[left];
    if (right + 1 < bitmap.width)
      to[right + 1] = from[right];
  }
}

static std::shared_ptr<Bitmap> readAtlas(const std::filesystem::path& path, const std::vector<Rect>& parts, int free) {
  constexpr int largest = 8192;  // what graphics cards take
  auto bitmap = decodePicture(readFile(path).value_or(""), {.read = largest, .kept = largest}, free);
  if (!bitmap)
    throw std::runtime_error(path.string() + " is no picture");
  for (const Rect& part : parts)
    extendBorder(*bitmap, part);
  if (!free)  // else it will change
    bitmap->half();
  return bitmap;
}
// Does nothing if the reading has begun before. The task gets copies, because `useNext` may move
// the file meanwhile.
void Pictures::begin(File& file) const {
  if (!file.reading.state())
    file.reading = beside(
        [path = folder_ / file.name, parts = file.parts, free = file.free] { return readAtlas(path, parts, free); });
}
const std::shared_ptr<Bitmap>& Pictures::bitmap(File& file) {
  if (file.bitmap)
    return file.bitmap;
  begin(file);
  if (file.reading.running()) {
    ++misses_;
    return file.bitmap;
  }
  file.bitmap = the<Workers>().outcome(file.reading);
  // From here on `reserve` can fill the rows above the pictures.
  if (&file == &home())
    free_ = {.bitmap = file.bitmap, .height = file.free};
  return file.bitmap;
}
// After `finish` the reading no longer runs, so this counts no miss.
const std::shared_ptr<Bitmap>& Pictures::bitmapNow(const Picture::Size& size) {
  File& file = files_[size.file];
  begin(file);
  the<Workers>().finish(file.reading);
  return bitmap(file);
}
void Pictures::readAll() {
  begin(home());  // first of all: every text needs it
  for (File& file : files_)
    begin(file);
}
// Waits for the next set too, but that comes into use only with `changed`.
void Pictures::finish() {
  for (const auto* files : {&files_, next_ ? &next_->files : nullptr})
    for (const File& file : files ? std::span(*files) : std::span<const File>())
      the<Workers>().finish(file.reading);
}

std::optional<Pictures::Place> Pictures::reserve(int width, int height) {
  constexpr int gap = 1, page = 1024;
  if (!free_.bitmap && !bitmap(home()))
    return {};
  // A new row starts below the highest picture of the last one.
  if (free_.x + width > free_.bitmap->width)
    free_ = {.bitmap = free_.bitmap, .height = free_.height, .y = free_.y + free_.rowHeight};
  // What is left of the old bitmap is given up; places handed out before share its ownership and
  // stay valid. The new one is larger than a page if the picture needs it.
  if (free_.y + height + gap > free_.height) {
    auto fresh = std::make_shared<Bitmap>(std::max(page, width), std::max(page, height + gap));
    free_ = {.bitmap = fresh, .height = fresh->height};
  }
  Place place{free_.bitmap, free_.x, free_.y};
  free_.x += width + gap;
  free_.rowHeight = std::max(free_.rowHeight, height + gap);
  return place;
}
const Pictures::Dot& Pictures::dot() {
  if (dot_.bitmap)
    return dot_;
  constexpr int side = 3;  // only its middle is shown
  const auto place = reserve(side, side);
  if (!place)
    return dot_;
  for (int y = 0; y < side; ++y)
    std::fill_n(place->bitmap->row(place->y + y) + place->x, side, ~0u);
  place->bitmap->changed({place->x, place->y, side, side});
  const auto above = static_cast<float>(place->bitmap->height - place->y);
  // The part is a point without size in the middle of the nine: at x 10 it is 11.5. Smooth
  // sampling there meets nothing but white, however far it is stretched.
  return dot_ = {place->bitmap, {static_cast<float>(place->x) + 1.5f, above - 1.5f, 0, 0}};
}
}  // namespace eng
