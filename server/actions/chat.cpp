#include "server/action.h"

namespace server {
namespace {

const Actions chat = {
    {"chatreceive", R"({"worldmsgs": [], "personalmsgs": [], "guildmsgs": [], "sysmsgs": [], "topmsgs": []})"},
    {"chatpreview", R"({"unread": 0})"},
    {"chatsend",
     R"({"worldmsgs": [{"message": "$.message", "dateline": "$now", "fusername": "$rolename", "frid": "$rid",
        "cc": "$.cc"}], "personalmsgs": [], "guildmsgs": [], "sysmsgs": [], "topmsgs": []})"},
    {"bulletin", R"({"message": ""})"},
};

}  // namespace
}  // namespace server
