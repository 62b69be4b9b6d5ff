/*
 * Shows one child by picture, name and nickname, and takes the player to it on a tap. Set keeps
 * only the id, and OnClick looks the child up again, since it may have left the container in
 * between. A growing child goes to GrowingUp, any other is looked at from near by.
 */
#include "residents_ui/ui_child_book_mark_slot.h"

#include "actors/character_manager.h"
#include "actors/child_model.h"
#include "common/tables/game_define.h"
#include "core/island.h"
#include "data/localization.h"
#include "facilities/growing_up.h"
#include "player/child_container.h"
#include "residents_ui/close_look.h"
#include "residents_ui/ui_character_focusing.h"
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
    // An unknown id is still kept, but the picture and texts stay as they were.
    if (!child) return;
    SetIcon("Icon", "Icon/Character/icon_worker_0");
    GameUtil::SetEllipsisedText(m_textList["NameText"], Localization::GetText(child->Data->Title_));
    GameUtil::SetEllipsisedText(m_textList["NickNameText"], child->m_nickName);
}

void UIChildBookMarkSlot::OnClick() {
    const ChildData* child = UserData::UserChildren->Get(m_id);
    if (!Island::Instance() || !child || UIManager::Instance().IsShowUI<UICharacterFocusing>()) return;
    if (child->m_growing) {
        GrowingUp::Begin(*child);
    } else {
        auto* body = CharacterManager::Instance().Get<ChildModel>(m_id);
        if (!body) return;  // there was no ground for it
        CloseLook::At(*body, GameDefine::ChildFocusRange);
    }
    // Reached only once one of the two has begun; without a body the popup stays open.
    UIManager::Instance().Hide<class UICharacterBookMarkPopup>();
}
