/*
 * Holds a group together around one host for a picture, from the call until it is dismissed. Call
 * ends any former group, collects the guests it can find, tells the world camera about them and
 * begins with the first preset; Rearrange then goes through the others. Host, guests and preset
 * belong together and are replaced together. Rearrange needs a host, so it has to come after a
 * Call that found somebody.
 */
#include "residents_ui/group_picture.h"

#include "activities/activity_spot.h"
#include "activities/ceremony_preset.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/game_define.h"
#include "core/camera_manager.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "residents_ui/room_for_group.h"

namespace {
struct Arrangement {
    const char* preset;
    const char* icon;
};
// The first is a half circle, in which all groups begin; it doesn't come again.
constexpr Arrangement Arrangements[]{
    {"Prefab/CeremonyPreset/CeremonyPreset_Default", "UI/Character/Resources/UI_Camera_menu_party_motion_0"},
    {"Prefab/CeremonyPreset/CeremonyPreset_01", "UI/Character/Resources/UI_Camera_menu_party_motion_1"},
    {"Prefab/CeremonyPreset/CeremonyPreset_02", "UI/Character/Resources/UI_Camera_menu_party_motion_2"},
    {"Prefab/CeremonyPreset/CeremonyPreset_03", "UI/Character/Resources/UI_Camera_menu_party_motion_3"},
    {"Prefab/CeremonyPreset/CeremonyPreset_04", "UI/Character/Resources/UI_Camera_menu_party_motion_4"},
    {"Prefab/CeremonyPreset/CeremonyPreset_05", "UI/Character/Resources/UI_Camera_menu_party_motion_5"}};

void CallAway(CharacterModel& guest) {
    // Without a host to leave, a reset is enough. A guest of a pairing is first let go by the
    // host, so that it doesn't go on counting on them.
    if (guest.AI()->m_pairingMode != PairMode::Guest) return guest.AI()->ResetDoingNow(true);
    const Ref<SceneObject> place = guest.AI()->m_pairingHost.m_transform;
    auto* host = place ? place->GetInChildren<Pairing>(true) : nullptr;
    // The cast is null for another kind of host and also for none; in the latter case only the
    // reset at the end is left.
    if (auto* show = dynamic_cast<ActivitySpot*>(host))
        show->CallAway(guest);
    else if (host)
        host->DisconnectPairing(guest);
    guest.AI()->ResetDoingNow(true);
}
}  // namespace

void GroupPicture::Call(CharacterModel& host, const std::vector<std::string>& guests) {
    // Has to come before m_host changes, since Dismiss releases the former host through it.
    Dismiss();
    m_host = &host;
    std::vector<Ref<const SceneObject>> company;
    for (const std::string& key : guests) {
        auto* guest = CharacterManager::Instance().Get<CharacterModel>(key);
        if (!guest) continue;  // nobody has found ground for them
        CallAway(*guest);
        guest->IgnoreShowFlag = true;
        m_guests.emplace_back(guest);
        // The camera's company is made of the guests alone; the host isn't among them.
        company.emplace_back(guest->Owner());
    }
    if (m_guests.empty()) return;
    constexpr glm::vec2 Range = GameDefine::CharacterFocusRange;
    MakeRoomForGroup(host, (Range.x + Range.y) * 0.8f);
    CameraManager::Instance().m_worldCamera->SetCompany(std::move(company));
    Arrange(0);
}

void GroupPicture::Rearrange() {
    // Wraps to 1 and not to 0, which keeps the half circle for the beginning. After entry 5 the
    // index is 6, the size of the table, so the next press shows entry 1.
    if (m_next >= std::size(Arrangements)) m_next = 1;
    Arrange(m_next++);
}

const char* GroupPicture::Icon() const { return Arrangements[m_arrangement].icon; }

void GroupPicture::Arrange(size_t arrangement) {
    // Remembered for Icon, because m_next has already moved on to the following arrangement when
    // Rearrange gets here.
    m_arrangement = arrangement;
    if (m_preset) m_preset->Owner()->DestroyNow();
    SceneObject* object = CreateFrom(Arrangements[arrangement].preset, CharacterManager::Instance().Owner());
    m_preset = object ? object->Get<CeremonyPreset>() : nullptr;
    std::vector<CharacterModel*> guests;
    // Guests who have gone since the call are left out, and the others are placed without them.
    for (const Ref<CharacterModel>& each : m_guests)
        if (each) guests.push_back(each.Get());
    m_host->GetAI<CharacterAI>()->ShowFront(true);  // the camera may have gone round them
    m_preset->Set(*m_host, guests);
}

void GroupPicture::Dismiss() {
    if (IsEmpty()) return;
    // The group may be dismissed when the camera manager no longer exists, so this is asked before
    // its instance is used.
    if (CameraManager::IsInstaniated()) CameraManager::Instance().m_worldCamera->SetCompany({});
    // The exchange empties the list first, so nobody is released twice if this is called again
    // meanwhile.
    for (const Ref<CharacterModel>& each : std::exchange(m_guests, {})) {
        if (!each) continue;
        CeremonyPreset::Release(*each);
        each->AI()->WalkOn();
    }
    if (m_preset) m_preset->Owner()->DestroyNow();
    // The host can be gone before the guests; then only guests and preset had to be cleared.
    if (!m_host) return;
    CeremonyPreset::Release(*m_host);
    m_host->ResetPivot();
}
