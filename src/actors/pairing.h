#pragma once

#include <limits>
#include <vector>

#include "engine/component.h"

class CharacterBaseModel;

enum class PairMode { None, Host, Guest };

// Who has a guest: somebody who walks, or the place of a show.
enum class HostType {
    None,
    CharacterBaseAI,
    CharacterAI,
    PhotosynthesisSpot,
    SoundHallSpot,
    HotSpringSpot,
    NurserySpot,
    SwimmingSpot,
    FloatingSpot,
    CafeSpot,
    GrowthSpot,
    LibrarySpot,
};

// What a guest knows of their host.
struct PairHost {
    HostType m_hostType = HostType::None;
    Ref<SceneObject> m_transform;  // the host's Pairing stands there or below
};

class IPairing {
public:
    virtual ~IPairing() = default;
    virtual bool IsConnectablePairing() const = 0;
    virtual bool IsConnectedPairing(CharacterBaseModel& model) const = 0;
    virtual void ConnectPairing(CharacterBaseModel& target) = 0;
    virtual void DisconnectPairing(CharacterBaseModel& target) = 0;
    virtual void ReleasePairing() = 0;
    virtual void HostSetting(CharacterBaseModel& target) = 0;
};

// One host and any number of guests, who make no choices of their own while they are guests.
class Pairing : public Component, public IPairing {
public:
    // Whether there is room for another guest. Those who are guests themselves take none.
    bool IsConnectablePairing() const override;
    bool IsConnectedPairing(CharacterBaseModel& model) const override;
    // What the target was doing ends. Whether there is room is for the caller to ask.
    void ConnectPairing(CharacterBaseModel& target) override;
    // A guest who leaves finishes what the host had them do.
    void DisconnectPairing(CharacterBaseModel& target) override;
    void ReleasePairing() override;  // all guests; the mode stays as it was
    // Tells a new guest who the host is. Each kind of host adds its own.
    void HostSetting(CharacterBaseModel& target) override;

    int m_limitedPairCount = std::numeric_limits<int>::max();
    PairHost m_pairingHost;
    PairMode m_pairingMode = PairMode::None;
    std::vector<Ref<CharacterBaseModel>> m_pairTargets;
};
