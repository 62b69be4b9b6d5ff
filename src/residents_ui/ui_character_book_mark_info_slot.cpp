/*
 * Fills one card of the album and answers its buttons. The Set for somebody who is here first
 * calls the one for the bare table row, then adds what only they have and replaces the action for
 * a click. OnClick runs the action that the last Set left, while OnStory picks its popup by
 * m_infoType. Cards are used again for others as the list scrolls, so a Set has to replace id,
 * type and action together.
 */
#include "residents_ui/ui_character_book_mark_info_slot.h"

#include "actors/special_base_model.h"
#include "common/game_util.h"
#include "common/tables/facility_rows.h"
#include "common/tables/inhabitant_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "engine/scene_object.h"
#include "player/facilities_data.h"
#include "player/special_container.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_special_character_story_popup.h"
#include "residents_ui/ui_special_character_tooltip.h"
#include "shop/ui_shop_package_special_preview_popup.h"
#include "ui/game_notification_manager.h"
#include "ui/ui_manager.h"
#include "workers/ui_facilities_worker_focusing.h"
#include "workers/ui_facilities_worker_story_popup.h"
#include "workers/worker_base.h"

REGISTER_COMPONENT(UICharacterBookMarkInfoSlot);

namespace {
constexpr int32_t BuildFirstText = 20033;

void HideAlbum() { UIManager::Instance().Hide<class UICharacterBookMarkPopup>(); }

// While a story is read, what is open around it stays open, but isn't seen.
void SetSurroundingsSeen(bool seen) {
    // Looked up by name, and those that don't exist at the moment are skipped.
    for (const char* name : {"UICharacterBookMarkPopup", "UIHeader", "UIFooter"})
        if (UIBase* screen = UIManager::Instance().GetUI(name)) screen->SetSeen(seen);
}
}  // namespace

void UICharacterBookMarkInfoSlot::OnCreate() {
    UIComponent::OnCreate();
    using Self = UICharacterBookMarkInfoSlot;
    // Several layouts share this class and needn't have all three buttons, so each is looked for
    // before it gets a listener.
    if (m_buttonList.HasComponent("Btn_Action")) AddClickListener<&Self::OnClick>("Btn_Action");
    if (m_buttonList.HasComponent("Btn_Story")) AddClickListener<&Self::OnStory>("Btn_Story");
    if (m_buttonList.HasComponent("Btn_Shop")) AddClickListener<&Self::OnShop>("Btn_Shop");
}

void UICharacterBookMarkInfoSlot::Set(const SpecialData& data) {
    // Has to come first: it sets m_id, which the action below copies, and clears m_callback.
    Set(*data.Data);
    m_callback = [id = m_id] {
        // Looked up by id on the click, since the visitor may have come or gone after the card was
        // filled.
        SpecialBaseModel* visitor = SpecialBaseModel::Find(id);
        if (!visitor) return;  // there was no ground for them
        CloseLook::At(*visitor, false);
        HideAlbum();
    };
}

void UICharacterBookMarkInfoSlot::Set(const DSSpecial& data) {
    m_infoType = InfoType::Special;
    m_id = data.Key();
    // For a missing visitor a click does nothing. Without this, a card used again would still lead
    // to whoever it showed before.
    m_callback = {};
    if (const std::string sign = UISpecialCharacterTooltip::SignOf(data); !sign.empty()) SetIcon("SkillIcon", sign);
    SetIcon("Thumbnail", data.Thumbnail);
    SetText("HashTagText", Localization::GetText<DSSpecial_Scenario>(m_id, "HashTag_"));
    SetText("NameText", Localization::GetText(data.Title_));
    SetText("TitleText", Localization::GetText(data.Desc_));
}

void UICharacterBookMarkInfoSlot::Set(const FacilitiesData& data) {
    Set(*data.Data);
    // Without a worker the card stays as the table row filled it, and a click says what to build
    // first.
    if (!data.Worker) return;
    SetText("HashTagText", Localization::GetText<DSFacilities_Worker_Scenario>(m_id, "HashTag_"));
    SetText("LevelText", GameUtil::Format(Text(Words::Level), data.Worker->Level));
    m_callback = [id = m_id] {
        WorkerBase* worker = WorkerBase::Find(id);
        if (!worker || !worker->IsActive()) return;  // their house is still to be shown
        UIFacilitiesWorkerFocusing::Open(*worker, UIFacilitiesWorkerFocusing::Mode::Info);
        HideAlbum();
    };
}

void UICharacterBookMarkInfoSlot::Set(const DSFacilities& data) {
    m_infoType = InfoType::Worker;
    // The id of the worker, not of the building, though the album lists workers by building.
    m_id = data.InitWorkerID;
    if (const auto* worker = TableDataManager::GetData<DSFacilities_Worker>(m_id)) SetIcon("Thumbnail", worker->Icon);
    SetIcon("FacilityIcon", data.Icon);
    SetText("NameText", Localization::GetText<DSFacilities_Worker_Info>(m_id, "Title_"));
    SetText("TitleText", Localization::GetText<DSFacilities_Worker_Info>(m_id, "Desc_"));
    // Names the building to put up first. Layouts with a WayText show it, and a click shows it as
    // a toast in any case.
    const std::string way = GameUtil::Format(Text(BuildFirstText), Localization::GetText(data.Title_));
    if (m_textList.HasComponent("WayText")) SetText("WayText", way);
    m_callback = [way] { GameNotificationManager::Toast(way); };
}

void UICharacterBookMarkInfoSlot::OnClick() {
    // Runs a copy, because the action may hide the album or lead to another Set, which would
    // replace the function while it is running.
    if (const auto callback = m_callback) callback();
}

void UICharacterBookMarkInfoSlot::OnStory() {
    // Whichever way the story ends has to undo this, or album, header and footer would stay
    // unseen.
    SetSurroundingsSeen(false);
    UIManager& screens = UIManager::Instance();
    if (m_infoType == InfoType::Special) {
        screens.ShowUI<UISpecialCharacterStoryPopup>(
            {.m_specialID = m_id, .m_callback = [] { SetSurroundingsSeen(true); }});
    } else {
        screens.ShowUI<UIFacilitiesWorkerStoryPopup>({
            .m_workerID = m_id,
            .m_callback = [] { SetSurroundingsSeen(true); },
            .m_leave =
                [] {
                    // Made visible again before the album is hidden, so that it isn't still unseen
                    // the next time it opens. Header and footer stay in any case.
                    SetSurroundingsSeen(true);
                    HideAlbum();
                },
        });
    }
}

// Where a visitor can be invited.
void UICharacterBookMarkInfoSlot::OnShop() {
    const auto* visitor = TableDataManager::GetData<DSSpecial>(m_id);
    if (!visitor) return;
    UIManager& screens = UIManager::Instance();
    // The preview opens when InitIAP calls back. By then the card may show somebody else, so the
    // product is copied now.
    screens.StartRoutine(screens.InitIAP([id = visitor->ProductID] {
        UIManager::Instance().ShowUI<UIShopPackageSpecialPreviewPopup>({.m_productID = id});
    }));
}
