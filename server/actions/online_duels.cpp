#include "server/action.h"

namespace server {
namespace {

const Actions online = {
    {"olpkresult", R"({"score": 0, "rank": 100})"},
    {"olpkinfo", R"({"role": {"power": 100, "point": 0, "win": 0, "fail": 0, "rank": 100, "draw": 0}})"},
};

}  // namespace
}  // namespace server
