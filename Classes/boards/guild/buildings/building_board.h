#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

class GuildContribution;

/// The base of the boards that open in the buildings of the player's guild. On the first tab there is what the building
/// offers, on the last one what it is good for:
///   struct StoreBoard : BuildingBoard {
///     StoreBoard() : BuildingBoard(GUILD_STORE) {}
///     std::vector<Tab> tabs() override { return {{"tab_text_guild_store", make<StorePage>()}, help()}; }
///   };
/// Each is entered with a `Board` row; the town asks the server before it opens one.
class BuildingBoard : public QZBoardFrameLayer {
 public:
  bool init() override;

 protected:
  /// `sheet` has its own pictures, if it has any.
  BuildingBoard(int building, std::string_view sheet = {}) : building_(building), sheet_(sheet) {}
  void loadLayerResources() override;
  Tab help();
  void updateContent_impl(const QZError* error) override;

 private:
  const int building_;
  const std::string_view sheet_;
  Ref<GuildContribution> contribution_;
};
