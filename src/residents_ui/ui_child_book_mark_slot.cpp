#include "residents_ui/ui_child_book_mark_slot.h"

#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "common/tables/game_define.h"
#include "data/localization.h"
#include "player/child_container.h"
#include "player/user_data.h"
#include "scenes/main_controller.h"
#include "ui/ellipsised_text.h"
#include "ui/ui_manager.h"

REGISTER_COMPONENT(UIChildBookMarkSlot);

void UIChildBookMarkSlot::OnCreate() {
    UIComponent::OnCreate();
    AddClickListener<&UIChildBookMarkSlot::OnClick>("Btn_Action");
}

void UIChildBookMarkSlot::Set(const std::string& id) {
    m_id = id;
    const ChildData* child = UserData::UserChildren->Get(id);
    if (!child) return;
    SetIcon("Icon", "Icon/Character/icon_worker_0");
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(child->Data->Title_));
    GameUtil::SetEllipsisedText(m_textList["NickNameText"], child->m_nickName);
}

void UIChildBookMarkSlot::OnClick() {
    MainController* main = MainController::Instance();
    const ChildData* child = UserData::UserChildren->Get(m_id);
    if (!main || !child || UIManager::Instance().IsShowUI<UICharacterFocusing>()) return;
    if (child->m_growing) {
        main->OnGrowthChild(*child);
    } else {
        auto* body = CharacterManager::Instance().Get<ChildModel>(m_id);
        if (!body) return;  // there was no ground for it
        main->OnFocusIn(*body, GameDefine::ChildFocusRange);
    }
    UIManager::Instance().Hide<class UICharacterBookMarkPopup>();
}
