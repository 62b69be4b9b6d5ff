#include "actors/doing.h"

void Doing::Reset() {
    m_paused = true;
    m_nextPosition = {0, 0, 0};
    m_prepare = nullptr;
    m_finished = nullptr;
    m_doing = nullptr;
}
