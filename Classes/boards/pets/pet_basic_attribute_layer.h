#pragma once
#include "Classes/boards/pets/pet_page.h"

class QZPercentBar;
class QZSingleButton;
class ResetOffer;

/// How a pet is and how strong, and what the player does for it each day.
class QZPetBasicAttributeLayer : public PetPage {
 public:
  enum Button : int { FEED = 0, FREE = 2, HELP = 3 };

  bool init() override;
  void show(Pet* pet) override;

 private:
  /// What it has of something, of what it can have.
  struct Gauge {
    Ref<QZPercentBar> bar;
    Ref<Label> words;
    void show(long long left, long long whole) const;
    void clear() const;
  };
  Gauge addGauge(std::string_view caption, float y, float width, std::string_view front);
  void feed(Object*);
  void askToFree(Object*);
  void help(Object*);

  Weak<Pet> pet_;
  Gauge exp_, hp_, mp_;
  Ref<Node> values_;
  Ref<QZSingleButton> help_;
  Ref<ResetOffer> reset_;
};
