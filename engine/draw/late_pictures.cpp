#include "engine/draw/late_pictures.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/core/crew.h"
#include "engine/draw/texture.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"

namespace engine {

LatePictures& latePictures() {
  static auto* all = new LatePictures;
  return *all;
}

void LatePictures::await(Texture& texture, std::string bytes) {
  forget(texture);
  all_.push_back({&texture, {}});
  if (!bytes.empty()) all_.back().read(std::move(bytes));
  lookEachFrame();
}

void LatePictures::forget(const Texture& texture) {
  if (const auto late = find(texture); late != all_.end()) all_.erase(late);
}

void LatePictures::Late::read(std::string bytes) {
  static auto* readers = new Crew(std::max(1u, std::thread::hardware_concurrency() / 2));
  const auto task = std::make_shared<std::packaged_task<std::optional<Image>()>>(
      [file = texture->getFile(), bytes = std::move(bytes)] {
        const auto again = bytes.empty() ? files().read(file) : std::nullopt;
        return Image::fromPng(again ? *again : bytes, file);
      });
  reading = task->get_future();
  readers->add([task] { (*task)(); });
}

bool LatePictures::Late::isRead() const {
  return reading.valid() && reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

LatePictures::Place LatePictures::find(const Texture& texture) {
  return std::ranges::find(all_, &texture, &Late::texture);
}

void LatePictures::take(Place late) {
  if (!late->reading.valid()) late->read();
  Texture& texture = *late->texture;
  const auto image = late->reading.get();
  all_.erase(late);
  const int width = texture.getPixelWidth(), height = texture.getPixelHeight();
  texture.init(image ? *image : Image{width, height, std::vector<uint8_t>(4 * static_cast<size_t>(width * height))});
}

bool LatePictures::bring(const Texture& texture, bool mustWait) {
  if (all_.empty()) return true;
  const auto late = find(texture);
  if (late == all_.end()) return true;
  if (!late->reading.valid()) late->read();
  if (mayComeLate_ && !mustWait && !late->isRead()) return false;
  take(late);
  return true;
}

bool LatePictures::areAllThere() {
  while (!mayComeLate_ && !all_.empty()) take(all_.end() - 1);
  return all_.empty();
}

void LatePictures::lookEachFrame() {
  if (std::exchange(looking_, true)) return;
  director().runOnMain([this] {
    looking_ = false;
    look();
    if (!all_.empty()) lookEachFrame();
  });
}

/// Also those that nobody draws come to the screen's memory, so many pixels a frame. Of those that the screen has lost
/// one more is read.
void LatePictures::look() {
  const auto firstRead = [this] { return std::ranges::find_if(all_, &Late::isRead); };
  int pixels = 2048 * 2048;
  for (auto late = firstRead(); pixels > 0 && late != all_.end(); late = firstRead()) {
    pixels -= late->texture->getPixelWidth() * late->texture->getPixelHeight();
    take(late);
  }
  const auto next = std::ranges::find_if(all_, [](const Late& one) { return !one.reading.valid(); });
  if (next != all_.end()) next->read();
}

}  // namespace engine
