#pragma once
#include "Classes/ui/boards/page.h"
#include "engine/text/label.h"

class QZArtifactObj;
class QZPowerBall;
class QZSingleButton;

/// The artifact's five balls, and the fragments that fill them. When all are full, the artifact can reach the next
/// level.
class QZArtifactDevelopLayer : public Page {
 public:
  bool init() override;
  void updateContent() override;

 private:
  void swallow(Object*);
  void breakOut(Object*);
  void explain(Object*);
  void showBreakOut();

  struct Ball {
    Ref<QZPowerBall> glass;
    Ref<Label> percent;
  };
  std::vector<Ball> balls_;
  Ref<Node> splits_;
  Ref<QZSingleButton> breakOut_;
};
