/*
 * Gathers a resident's chosen favourites around them for a group picture and sends them off again.
 * The popup hands back keys; each key that leads to a model becomes a guest, is taken out of what
 * it was doing, and a preset then places host and guests. The list of guests is the state that
 * matters: each new call dismisses the former group first, and with an empty list there is nothing
 * to dismiss. Another arrangement replaces the preset but keeps the guests.
 */
#include <algorithm>

#include "activities/activity_spot.h"
#include "activities/ceremony_preset.h"
#include "actors/character_ai.h"
#include "actors/character_manager.h"
#include "actors/character_model.h"
#include "common/tables/game_define.h"
#include "engine/scene_object.h"
#include "engine/text_template.h"
#include "player/character_data.h"
#include "residents_ui/ui_character_favorites_popup.h"
#include "residents_ui/ui_character_focusing.h"
#include "scenes/keep_in_sight.h"
#include "ui/ui_manager.h"

// Favourites who come to a resident's side for a picture: that part of UICharacterFocusing.

namespace {
struct Arrangement {
    const char* preset;
    const char* icon;
};
constexpr Arrangement HalfCircle{"Prefab/CeremonyPreset/CeremonyPreset_Default",
                                 "UI/Character/Resources/UI_Camera_menu_party_motion_0"};
constexpr Arrangement Arrangements[]{
    {"Prefab/CeremonyPreset/CeremonyPreset_01", "UI/Character/Resources/UI_Camera_menu_party_motion_1"},
    {"Prefab/CeremonyPreset/CeremonyPreset_02", "UI/Character/Resources/UI_Camera_menu_party_motion_2"},
    {"Prefab/CeremonyPreset/CeremonyPreset_03", "UI/Character/Resources/UI_Camera_menu_party_motion_3"},
    {"Prefab/CeremonyPreset/CeremonyPreset_04", "UI/Character/Resources/UI_Camera_menu_party_motion_4"},
    {"Prefab/CeremonyPreset/CeremonyPreset_05", "UI/Character/Resources/UI_Camera_menu_party_motion_5"}};

// Whoever leads them has to do without them.
void CallAway(CharacterModel& guest) {
    // Only the guest of a pairing has a host who must be told; anybody else just drops what they
    // do.
    if (guest.AI()->m_pairingMode != PairMode::Guest) return guest.AI()->ResetDoingNow(true);
    const Ref<SceneObject> place = guest.AI()->m_pairingHost.m_transform;
    auto* host = place ? place->GetInChildren<Pairing>(true) : nullptr;
    // The cast gives null both for another kind of host and for none, so without a host neither
    // branch runs and only the reset below is left.
    if (auto* show = dynamic_cast<ActivitySpot*>(host))
        show->CallAway(guest);
    else if (host)
        host->DisconnectPairing(guest);
    guest.AI()->ResetDoingNow(true);
}
}  // namespace

void UICharacterFocusing::OpenFavorites() {
    const auto choice = std::make_shared<UICharacterFavoritesPopup::UIArgument>();
    choice->m_key = m_model->m_data->Key;
    // Holds a Ref to the screen, since the popup may answer after it has gone; such an answer is
    // dropped.
    choice->m_callback = [self = Ref(this)](const std::vector<std::string>& chosen) {
        if (self) self->OnCallFavoritesCharacter(chosen);
    };
    UIManager::Instance().ShowUI("UICharacterFavoritesPopup", choice);
}

void UICharacterFocusing::OnCallFavoritesCharacter(const std::vector<std::string>& callFavor) {
    // The list is only appended to below, so without this a second group would mix with the first.
    DismissFavorites();
    for (const std::string& key : callFavor) {
        auto* guest = CharacterManager::Instance().Get<CharacterModel>(key);
        if (!guest) continue;  // nobody has found ground for them
        CallAway(*guest);
        guest->IgnoreShowFlag = true;
        m_callFavoritesCharacters.emplace_back(guest);
    }
    if (m_callFavoritesCharacters.empty()) return;
    constexpr glm::vec2 Range = GameDefine::CharacterFocusRange;
    // The room grows with both ends of the focus range: ends of 2 and 3 would ask for (2 + 3) *
    // 0.8 = 4.
    MakeRoomForGroup(*m_model, (Range.x + Range.y) * 0.8f);
    Arrange(HalfCircle.preset, HalfCircle.icon);
    ShowPanels();
}

void UICharacterFocusing::OnPresetChange() {
    // The index names the arrangement that comes next. After the fifth it is 5, the size of the
    // table, so the following press starts again at 0.
    if (m_presetIndex >= std::size(Arrangements)) m_presetIndex = 0;
    const Arrangement& next = Arrangements[m_presetIndex++];
    Arrange(next.preset, next.icon);
}

void UICharacterFocusing::Arrange(std::string_view preset, std::string_view icon) {
    SetIcon("Btn_PresetChange", icon);
    if (m_preset) m_preset->Owner()->DestroyNow();
    SceneObject* arrangement = CreateFrom(preset, CharacterManager::Instance().Owner());
    m_preset = arrangement ? arrangement->Get<CeremonyPreset>() : nullptr;
    std::vector<CharacterModel*> guests;
    // Guests can vanish while the group stands; the new preset is set with those who remain.
    for (const Ref<CharacterModel>& each : m_callFavoritesCharacters)
        if (each) guests.push_back(each.Get());
    m_model->GetAI<CharacterAI>()->ShowFront(true);  // the camera may have gone round them
    m_preset->Set(*m_model, guests);
}

void UICharacterFocusing::OnCancelPreset() {
    DismissFavorites();
    ShowPanels();
    m_model->GetAI<CharacterAI>()->TurnToPlayer(false);
}

void UICharacterFocusing::DismissFavorites() {
    if (m_callFavoritesCharacters.empty()) return;
    // The exchange empties the list before anybody is released, so a call that came back in here
    // would return at once, while the loop keeps the old list alive until it ends.
    for (const Ref<CharacterModel>& each : std::exchange(m_callFavoritesCharacters, {})) {
        if (!each) continue;
        CeremonyPreset::Release(*each);
        each->AI()->WalkOn();
    }
    if (m_preset) m_preset->Owner()->DestroyNow();
    // The resident can be gone before their guests are; then no host is left to release.
    if (!m_model) return;
    CeremonyPreset::Release(*m_model);
    m_model->ResetPivot();
}
