/*
 * Lists the live questions by raw pointer, from `init` until the destructor. Each one keeps its
 * first error and gives it to the callback when no reply is missing.
 */
#include "Classes/net/waits.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<Question*> all;

}  // namespace

bool Question::init(Answered answered) {
  answered_ = std::move(answered);
  all.push_back(this);
  return true;
}

Question::~Question() { std::erase(all, this); }

void Question::during(const std::function<void()>& call) {
  // Restoring the outer question lets calls nest.
  Question* outer = std::exchange(current_, this);
  call();
  current_ = outer;
}

bool Question::isAnyAwaited() {
  return std::any_of(all.begin(), all.end(), [](auto* one) { return one->awaited_ && one->isOpen(); });
}

void Question::failed(const QZError* error) {
  if (!error_) error_ = const_cast<QZError*>(error);
}

void Question::handled() {
  if (isOpen()) return;
  // Emptying the member first makes the callback run only once.
  if (const Answered answered = std::exchange(answered_, nullptr)) answered(error_);
}

void Question::stopAwaitingAll() {
  for (Question* one : all) one->setAwaited(false);
}
