/*
 * Holds the registered singletons and destroys them in order of registration.
 */
#include "core/mono_singleton.h"

std::vector<Ref<IMonoSingletonDontDestroy>> MonoSingletonDontDestroyManager::m_singletons;

void MonoSingletonDontDestroyManager::Register(const Ref<IMonoSingletonDontDestroy>& singleton) {
    m_singletons.push_back(singleton);
}

void MonoSingletonDontDestroyManager::DestroyAll() {
    // The list is emptied first, so a Register during destruction can't disturb this loop.
    for (const auto& each : std::exchange(m_singletons, {}))
        if (each) each->DestroySingleton();
}
