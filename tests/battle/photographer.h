#pragma once
#include <cstdlib>
#include <fstream>
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/director.h"
#include "host/screen.h"

/// Saves screenshots of the fight if PICTURES is set.
class Photographer {
 public:
  explicit Photographer(int width = 960, int height = 640) {
    if (!folder_) return;
    static const auto screen = host::Screen::openHidden(width, height);  // shared by the whole program
    screen_ = screen.get();
    if (screen_) director().setFrameSize(screen_->getSize());
    watch(false);
  }
  /// Turns drawing on or off. It must be on in the frame before `keep`.
  void watch(bool wanted) const {
    if (screen_) screen_->setWatched(wanted);
  }
  void keep(const std::string& name) const {
    if (screen_) std::ofstream(folder_ + ("/" + name + ".png"), std::ios::binary) << screen_->read().toPng();
  }

 private:
  const char* folder_ = std::getenv("PICTURES");
  host::Screen* screen_ = nullptr;
};
