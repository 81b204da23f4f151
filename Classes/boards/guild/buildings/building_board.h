#pragma once
#include "Classes/ui/boards/board_frame_layer.h"

class GuildContribution;

/// The base of the boards for the buildings of the player's guild. The first tab shows what the building offers, the
/// last tab has a help text:
///   struct StoreBoard : BuildingBoard {
///     StoreBoard() : BuildingBoard(GUILD_STORE) {}
///     std::vector<Tab> tabs() override { return {{"tab_text_store", make<StorePage>()}, help()}; }
///   };
/// Each board is registered with a `Board` row. The town requests the building's data before it opens the board.
class BuildingBoard : public QZBoardFrameLayer {
 public:
  bool init() override;

 protected:
  /// `sheet`: the name of a sheet with the board's own pictures, empty = none.
  BuildingBoard(int building, std::string_view sheet = {}) : building_(building), sheet_(sheet) {}
  void loadLayerResources() override;
  Tab help();
  void updateContent_impl(const QZError* error) override;

 private:
  const int building_;
  const std::string_view sheet_;
  Ref<GuildContribution> contribution_;
};
