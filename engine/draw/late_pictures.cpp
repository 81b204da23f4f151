/*
 * Keeps a list of textures that wait for their pixels. `await` adds one and starts a check that
 * repeats each frame while the list isn't empty. `Late::read` decodes on a worker thread, and
 * `take`, called by `ensureLoaded` or `look`, hands the result to the texture. Both draw on
 * `room_`, which `look` refills.
 */
#include "engine/draw/late_pictures.h"

#include <algorithm>
#include <chrono>
#include <thread>

#include "engine/core/thread_pool.h"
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
  if (!bytes.empty() || !mayComeLate_) all_.back().read(std::move(bytes));
  lookEachFrame();
}

void LatePictures::forget(const Texture& texture) {
  if (const auto late = find(texture); late != all_.end()) all_.erase(late);
}

void LatePictures::Late::read(std::string bytes) {
  static auto* readers = new ThreadPool(std::max(1u, std::thread::hardware_concurrency() / 2));
  // The task captures the file and bytes but not the texture, which `forget` may drop meanwhile.
  reading = readers->submit([file = texture->getFile(), bytes = std::move(bytes)] {
    const auto again = bytes.empty() ? files().read(file) : std::nullopt;
    return Image::fromPng(again ? *again : bytes, file);
  });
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
  // Waits if the worker isn't done yet.
  auto image = late->reading.get();
  all_.erase(late);
  const int width = texture.getPixelWidth(), height = texture.getPixelHeight();
  room_ -= width * height;
  // A damaged picture becomes a transparent one of the expected size.
  if (!image) image = Image{width, height, std::vector<uint8_t>(4 * static_cast<size_t>(width * height))};
  texture.init(*image);
}

bool LatePictures::ensureLoaded(const Texture& texture, bool mustWait) {
  if (all_.empty()) return true;
  const auto late = find(texture);
  if (late == all_.end()) return true;
  if (!late->reading.valid()) late->read();
  // Room is checked only beforehand: with 1 pixel left, a picture of 1024 * 1024 still passes and
  // leaves -1048575, which holds up others until the next `look`.
  if (mayComeLate_ && !mustWait && (room_ <= 0 || !late->isRead())) return false;
  take(late);
  return true;
}

void LatePictures::lookEachFrame() {
  // Keeps a single callback pending, however many textures are added.
  if (std::exchange(looking_, true)) return;
  director().runOnMain([this] {
    looking_ = false;
    look();
    if (!all_.empty()) lookEachFrame();
  });
}

/// Uploads loaded textures, drawn or not, up to a limit per frame. Then starts to read one more texture that was lost
/// with the GL context.
void LatePictures::look() {
  // `take` erases from the vector, so each round searches anew.
  const auto next = [this] { return mayComeLate_ ? std::ranges::find_if(all_, &Late::isRead) : all_.begin(); };
  room_ = kInAFrame;
  for (auto late = next(); room_ > 0 && late != all_.end(); late = next()) take(late);
  const auto unread = std::ranges::find_if(all_, [](const Late& one) { return !one.reading.valid(); });
  if (unread != all_.end()) unread->read();
}

}  // namespace engine
