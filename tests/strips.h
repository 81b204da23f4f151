#pragma once
#include <algorithm>
#include <fstream>
#include <set>

#include "Classes/battle/battle_field.h"
#include "Classes/pictures/skeleton_data_cache.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/stage/layer.h"
#include "tests/game_tables.h"
#include "tests/picture.h"

/// Small pictures in one image: from left to right, then in the next row.
struct Sheet {
  static constexpr int kColumns = 10;
  Image image;
  int column = 0, row = -1;

  void add(const Image& from, int left, int top, int width, int height) {
    if (column == 0) {
      ++row;
      image.width = width * kColumns, image.height = height * (row + 1);
      image.pixels.resize(static_cast<size_t>(image.width * image.height * 4));
    }
    for (int y = 0; y < height; ++y)
      std::copy_n(&from.pixels[static_cast<size_t>(((top + y) * from.width + left) * 4)], width * 4,
                  &image.pixels[static_cast<size_t>(((row * height + y) * image.width + column * width) * 4)]);
    column = (column + 1) % kColumns;
  }
};

/// A fixture for fights that are filmed. With PICTURES=FOLDER in the environment, the pictures are saved there in a
/// higher resolution.
struct Strips : PictureTest {
  const GameTables tables;

  Strips() : PictureTest(kFineness) {
    spriteFrames().removeAll();  // earlier tests without a screen have created blank textures
    textures().removeAll();
    removeUnusedSkeletonData();
    field.setGameLayer(QZGameLayer::createFlat(1600));
    scene->addChild(ColorLayer::create({150, 170, 160, 255}));
    scene->addChild(field.getCurGameLayer());
  }
  ~Strips() override {
    field.clear();
    endFrame();
  }

  void run(int frames) {
    while (frames-- > 0) field.advance(1.f / 30), endFrame();
  }

  /// Adds a row of pictures of a fighter, taken during `seconds`. Returns how many of them differ.
  size_t film(const QZGameObj& one, float seconds, Size view = {190, 110}, float ahead = 40,
              int pictures = Sheet::kColumns) {
    constexpr float kGround = 14;
    std::set<std::vector<uint8_t>> different;
    const float ground = one.getPosition().y - kGround;
    for (int i = 0; i < pictures; ++i) {
      frame();
      const Image seen = screen().read();
      const Point corner = Point{one.getPosition().x + one.forward(ahead) - view.width / 2, ground} -
                           field.getCurGameLayer()->cameraRegionToMapSpace().origin;
      const int left = std::clamp(static_cast<int>(corner.x), 0, 480 - static_cast<int>(view.width));
      const int top = std::max(0, 320 - static_cast<int>(corner.y + view.height));
      sheet.add(seen, left * kFineness, top * kFineness, static_cast<int>(view.width) * kFineness,
                static_cast<int>(view.height) * kFineness);
      different.insert(seen.pixels);
      run(std::max(1, static_cast<int>(std::lround(seconds * 30 / static_cast<float>(pictures)))));
    }
    return different.size();
  }

  void keep(const std::string& name) const {
    if (const char* folder = std::getenv("PICTURES"))
      std::ofstream(folder + ("/" + name + ".png"), std::ios::binary) << sheet.image.toPng();
  }

  static inline const bool kForPeople = std::getenv("PICTURES");
  static inline const int kFineness = kForPeople ? 2 : 1;
  BattleField field;
  Sheet sheet;
};
