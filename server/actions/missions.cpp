#include "server/action.h"

namespace server {
namespace {

const Actions missions = {
    {"tasklist", R"({"dailytask": [], "timelimit": [], "storytask": []})"},
    {"taskupgrade2", R"({"starlv": 2, "rewards": [], "upgradeprice": 20, "aura": 10})"},
    {"taskaccept", R"({"task": {"tid": "$.eid", "state": 2}})"},
    {"gtaskaccept", R"({"task": {"tid": "$.eid", "state": 2}})"},
};

}  // namespace
}  // namespace server
