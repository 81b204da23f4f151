/*
 * Joins one random entry from each of three tables to a name, such as 青 + 云 + 子 = 青云子. With 20, 20
 * and 8 entries, there are 3200 combinations of three or four characters.
 */
#include "Classes/account/scenes/hero_names.h"

#include "Classes/lib/random.h"

namespace {

constexpr const char* kFirst[] = {"青", "玄", "紫", "赤", "清", "凌", "飞", "逸", "明", "长",
                                  "天", "星", "月", "寒", "灵", "悟", "听", "问", "醉", "无"};
constexpr const char* kSecond[] = {"云", "风", "霄", "霜", "尘", "阳", "虚", "松", "竹", "鹤",
                                   "溪", "岚", "峰", "川", "雪", "雷", "澜", "石", "舟", "泉"};
constexpr const char* kThird[] = {"子", "客", "仙", "真人", "道人", "散人", "居士", "剑客"};

}  // namespace

// The first part becomes a std::string because + can't join two character pointers.
std::string randomHeroName() { return std::string(anyOf(kFirst)) + anyOf(kSecond) + anyOf(kThird); }
