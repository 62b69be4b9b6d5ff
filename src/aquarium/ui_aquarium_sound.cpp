#include "aquarium/ui_aquarium_sound.h"

#include "aquarium/ui_aquarium_sound_slot.h"
#include "common/tables/general_rows.h"
#include "common/tables/table_data_manager.h"
#include "core/sound_manager.h"
#include "engine/interface/recycling_list.h"
#include "player/aquarium_container.h"
#include "player/item_container.h"
#include "ui/screen_samples.h"

REGISTER_SCREEN(UIAquariumSound);

void UIAquariumSound::Play(int32_t soundID, float fadeSeconds) {
    constexpr float MainTheme = 0.2f;
    if (const auto* sound = RowOf<DSSound>(soundID))
        SoundManager::Instance().PlayBGM(
            sound->Path, {.loop = true, .isFade = false, .fadeInDuration = fadeSeconds, .mainVolume = MainTheme});
}

void UIAquariumSound::OnCreate() {
    UIBase::OnCreate();
    AddClickListener<&UIAquariumSound::OnClose>("Btn_Close");
    m_loopListView->Begin(0, [this](int index) { return OnGetItemByIndex(index); });
}

void UIAquariumSound::OnShow() {
    UIBase::OnShow();
    const auto opened = GetArgument<UIArgument>();
    m_callback = opened ? opened->m_callback : nullptr;
    m_datas.clear();
    for (const bool owned : {true, false})
        for (const DSSound& sound : TableDataManager::TableOf<DSSound>())
            if (sound.Type == "aquarium" && UserData::UserInventory->Has(sound.Key()) == owned)
                m_datas.push_back(&sound);
    m_loopListView->SetCount(static_cast<int>(m_datas.size()));
    m_loopListView->Redraw();
}

void UIAquariumSound::OnRefresh() {
    UIBase::OnRefresh();
    m_loopListView->Redraw();
}

SceneObject* UIAquariumSound::OnGetItemByIndex(int index) {
    if (index < 0 || index >= static_cast<int>(m_datas.size())) return nullptr;
    const DSSound& sound = *m_datas[static_cast<size_t>(index)];
    const char* look = !UserData::UserInventory->Has(sound.Key())         ? "UIAquariumSoundLockSlot"
                       : UserData::UserAquarium->m_soundID == sound.Key() ? "UIAquariumSoundPlayNowSlot"
                                                                          : "UIAquariumSoundActiveSlot";
    auto* slot = m_loopListView->NewItem<UIAquariumSoundSlot>(look);
    slot->Set(sound);
    return slot->Owner();
}

void UIAquariumSound::OnClose() {
    if (!IsShow() || IsClosing()) return;
    Hide();
    UserData::UserInventory->Check("sound");
    if (const auto callback = std::exchange(m_callback, {})) callback();
}
