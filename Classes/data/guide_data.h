#pragma once
#include "Classes/data/obj_data.h"

/// A step of a lesson.
class QZGuideStepData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = GUIDE_STEP_DATA;
  static const Fields<QZGuideStepData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  /// The corner from which the hand points at the target.
  enum HAND_TOKEN_TYPE : unsigned { UPPER_RIGHT, LOWER_LEFT, UPPER_LEFT, LOWER_RIGHT };
  /// A movement of the hand, relative to the target's frame.
  struct FingerAction {
    float startX = 0, startY = 0, endX = 0, endY = 0, duration = 0;
    unsigned kind = 0;
    auto parts() { return std::tie(startX, startY, endX, endY, duration, kind); }
  };

  std::string text;
  float text_x = 0, text_y = 0;
  float target_x = 0, target_y = 0, target_w = 0, target_h = 0;
  float touchable_region_x = 0, touchable_region_y = 0, touchable_region_w = 0, touchable_region_h = 0;
  unsigned target_type = 0;  ///< bits 0 to 3: the position of the target; bits 4 to 7: the kind of step
  unsigned finger_action_cnt = 0, finger_action_repeat_times = 0;
  std::vector<FingerAction> finger_actions;
  float auto_play_secs = 0;
  HAND_TOKEN_TYPE hand_token_type{};
};

class QZGuideSeqData : public QZObjData {
 public:
  static constexpr DATA_TYPE TABLE = GUIDE_SEQUENCE_DATA;
  static const Fields<QZGuideSeqData>& fields();
  void finish(const Json::Value& row, Problems& problems);

  unsigned step_cnt = 0;  ///< the number of valid `steps`
  std::vector<unsigned> steps;
  unsigned required_seq_id = 0;
  float initial_text_x = 0, initial_text_y = 0;
  bool is_skippable = true;
};

/// Returns the lesson from the table, or a built-in one without steps. Returns null if there is neither.
const QZGuideSeqData* _GUIDE_SEQ_DATA_BY_ID(unsigned id);
