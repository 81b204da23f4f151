/*
 * Pausing and resuming only set the state of the shared global manager; both `_impl` methods are
 * empty.
 */
#include "Classes/app/rest.h"

#include "Classes/app/global_manager.h"

void Rest::pause() { QZGlobalManager::sharedManager()->setState(QZGlobalManager::STATE_PAUSED); }
void Rest::resume() { QZGlobalManager::sharedManager()->setState(QZGlobalManager::STATE_RESUMED); }
void Rest::_pause_impl() {}
void Rest::_resume_impl() {}
