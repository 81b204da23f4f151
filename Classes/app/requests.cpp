/*
 * Answers the calls of Requests without sending anything: registering a handler or kicking out has
 * no effect, and only the cache check asks GameManager.
 */
#include "Classes/app/requests.h"

#include "Classes/app/game_managers.h"

void Requests::registerErrorHandler(std::string_view, QZErrorHandler*) {}
Node* Requests::showErrorAlert(QZError*, bool, ErrorAlertType) { return nullptr; }
void Requests::kickOutByError(QZError*) {}
bool Requests::tryCommitUserDataOnScene(Scene*, std::string_view) { return false; }
bool Requests::isManagersCacheEmpty() const { return GameManager::areCachesEmpty(); }
bool Requests::trySendCache(bool) { return false; }
