/*
 * Ties guests to a host and sets them free again. The host's list and the guest's mode and host
 * have to agree, so connecting and disconnecting change both sides.
 */
#include "actors/pairing.h"

#include "actors/character_base_ai.h"
#include "actors/character_base_model.h"

namespace {
void SetFree(CharacterBaseModel& guest) {
    guest.AI()->m_pairingMode = PairMode::None;
    guest.AI()->m_pairingHost = {};
}
}  // namespace

bool Pairing::IsConnectablePairing() const {
    // References whose guest is gone don't count: with a limit of 2, one living guest and one
    // lost, there is still room.
    const auto count = std::ranges::count_if(m_pairTargets, [](const auto& guest) { return bool(guest); });
    return m_pairingMode != PairMode::Guest && count < m_limitedPairCount;
}

bool Pairing::IsConnectedPairing(CharacterBaseModel& model) const {
    return std::ranges::find(m_pairTargets, Ref(&model)) != m_pairTargets.end();
}

void Pairing::ConnectPairing(CharacterBaseModel& target) {
    m_pairTargets.emplace_back(&target);
    target.AI()->m_pairingMode = PairMode::Guest;
    // A guest stays a guest, even with a target of their own.
    if (m_pairingMode != PairMode::Guest) m_pairingMode = PairMode::Host;
    HostSetting(target);
    target.AI()->ResetDoingNow(true);
    CharacterBehaviorUnit::OnHostDecides(target.AI());
}

void Pairing::DisconnectPairing(CharacterBaseModel& target) {
    if (const auto place = std::ranges::find(m_pairTargets, Ref(&target)); place != m_pairTargets.end())
        m_pairTargets.erase(place);
    SetFree(target);
    if (m_pairingMode != PairMode::Guest) m_pairingMode = m_pairTargets.empty() ? PairMode::None : PairMode::Host;
}

void Pairing::ReleasePairing() {
    // The list is emptied before the guests are set free.
    for (const Ref<CharacterBaseModel>& guest : std::exchange(m_pairTargets, {}))
        if (guest) SetFree(*guest);
}

void Pairing::HostSetting(CharacterBaseModel& target) { target.AI()->m_pairingHost = {HostType::None, Owner()}; }
