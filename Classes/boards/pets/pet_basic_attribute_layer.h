#pragma once
#include "Classes/boards/pets/pet_page.h"

class QZPercentBar;

/// How a pet is and how strong.
class QZPetBasicAttributeLayer : public PetPage {
 public:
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

  Gauge exp_, hp_, mp_;
  Ref<Node> values_;
};
