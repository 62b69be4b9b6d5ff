/*
 * Ties the worker and both pools to each other, before the base's Play, once there is a worker.
 */
#include "facilities/hot_spring.h"

#include "activities/hot_spring_spot.h"

REGISTER_COMPONENT(HotSpring);

void HotSpring::Play() {
    if (!m_isPlayed && m_worker) {
        m_upStairsSpot->m_worker = m_downStairsSpot->m_worker = m_worker;
        m_worker->m_upStairsSpot = m_upStairsSpot;
        m_worker->m_downStairsSpot = m_downStairsSpot;
    }
    WorkingFacility::Play();
}
