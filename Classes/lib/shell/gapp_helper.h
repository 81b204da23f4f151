#pragma once
#include <array>
#include <string>

/// The notice about healthy gaming, which is required for online games in China.
class QZGAPPHelper {
 public:
  using Lines = std::array<const char*, 4>;
  static constexpr const Lines& getHealthyNoticeLines() { return kLines; }
  static std::string getHealthyNoticeInOneLine() { return join("", ""); }
  static std::string getHealthyNoticeInTwoLines() { return join("", "\n"); }
  static std::string getHealthyNoticeInFourLines() { return join("\n", "\n"); }

 private:
  /// Joins the lines of the notice: `inner` separates the lines of each half, `middle` the halves.
  static std::string join(const char* inner, const char* middle) {
    return std::string(kLines[0]) + inner + kLines[1] + middle + kLines[2] + inner + kLines[3];
  }

  static constexpr Lines kLines{"抵制不良游戏，拒绝盗版游戏。", "注意自我保护，谨防受骗上当。",
                                "适度游戏益脑，沉迷游戏伤身。", "合理安排时间，享受健康生活。"};
};
