/*
 * Drains the queue with a single routine, which waits a frame before each load; Add starts it when
 * none is running.
 */
#include "core/asset_bundle_loader.h"

void AssetBundleLoader::Add(Load load) {
    m_loadDataList.push_back(std::move(load));
    if (!m_work) m_work = StartRoutine(WorkOff());
}

Routine AssetBundleLoader::WorkOff() {
    while (!m_loadDataList.empty()) {
        co_await NextFrame{};
        const Load load = std::move(m_loadDataList.front());
        m_loadDataList.pop_front();
        StartRoutine(load);
    }
}
