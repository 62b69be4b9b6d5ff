/*
 * Keeps the list of living singletons, and ends them in order of registration.
 */
#include "common/singleton.h"

std::vector<ISinglton*> SingletonManager::m_singletons;

void SingletonManager::Register(ISinglton* singleton) { m_singletons.push_back(singleton); }

void SingletonManager::Forget(const ISinglton* singleton) { std::erase(m_singletons, singleton); }

void SingletonManager::DestroyAll() {
    while (!m_singletons.empty()) m_singletons.front()->DestroySingleton();
}
