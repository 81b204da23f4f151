/*
 * One deed, which asks for the contents of a letter by its number and reports success without a
 * check.
 */
#include "Classes/features/gifts/mail_manager.h"
#include "tests/deeds/deed.h"

namespace {

/// With three things in it.
constexpr int kLetter = 2;

const Deeds deeds = {{"what lies in a letter", {}, nullptr, [](Node&) {
                        mails().requestReciveMailAttachments({.id = kLetter});
                        return std::string();
                      }}};

}  // namespace
