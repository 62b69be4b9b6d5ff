/*
 * Counts its holders in UIManager: Take adds one, and the destructor takes it back unless the lock
 * was moved away.
 */
#include "ui/screen_lock.h"

#include "ui/ui_manager.h"

ScreenLock ScreenLock::Take() {
    ScreenLock taken;
    taken.m_screens = &UIManager::Instance();
    ++taken.m_screens->m_lockHolders;
    taken.m_screens->Lock();
    return taken;
}

ScreenLock::~ScreenLock() {
    if (!m_screens) return;
    --m_screens->m_lockHolders;
    m_screens->Unlock();
}
