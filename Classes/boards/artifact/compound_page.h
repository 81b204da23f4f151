#pragma once
#include "Classes/boards/slots/recipe_gallery.h"
#include "Classes/ui/boards/page.h"
#include "engine/controls/slider.h"

/// The page for merging three fragments into one of the next level. The player chooses kind, level and amount.
class QZArtifactCompoundLayer : public Page {
 public:
  bool init() override;
  void updateContent() override;
  void onEnter() override;

  int getLevel() const { return level_; }
  void setLevel(int level);

 private:
  void showPossible();
  void compound(Object*);
  void explain(Object*);

  int level_ = 0;                        // 0: not chosen yet
  std::vector<std::string_view> kinds_;  // in the order of the gallery
  Ref<RecipeGallery> gallery_;
  Ref<Label> levelName_, amount_;
  Ref<Slider> slider_;
  Ref<Node> exchange_;
  std::vector<Ref<QZSingleButton>> buttons_;
};
