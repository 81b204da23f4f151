#include "Classes/app/start_up.h"

#include "Classes/app/global_manager.h"

void StartUp::init() { QZGlobalManager::sharedManager()->setState(QZGlobalManager::STATE_START_UP); }
void StartUp::startUp() { initProgress_ = 0; }
void StartUp::showUpdateScene() {}
void StartUp::_init_impl() { QZGlobalManager::sharedManager()->setState(QZGlobalManager::STATE_LOGIN); }
