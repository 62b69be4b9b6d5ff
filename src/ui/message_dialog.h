#pragma once

#include <functional>

#include "common/big_int.h"
#include "ui/ui_game_notification_base.h"

class PriceTag;

// What a dialog asks: texts, one or two buttons, what they do, and what the positive one costs.
struct MessageContent {
    enum class PopupType { OK, YesOrNo };

    PopupType type = PopupType::OK;
    std::string m_titleText;
    std::string m_messageText;
    std::string m_positiveBtnText;
    std::string m_negativeBtnText;
    std::function<void()> m_positive;
    std::function<void()> m_negative;
    bool m_noLeads = false;        // the golden button says no, since yes may lose something
    int32_t m_requiredItemID = 0;  // 0: costs nothing
    BigInt m_requiredItemValue;
    std::function<void()> m_notenough;  // in place of m_positive when the player has too little of the item

    bool HasCost() const { return m_requiredItemID != 0 && m_requiredItemValue != 0; }
};

// A screen that asks it; its argument is a MessageContent. The back key answers for the player: no, or the only button.
// Asked something new while it is open, it shows the new question.
template<class Base> class MessageDialog : public Base {
public:
    void OnCreate() override;
    void OnRefresh(UIBase::ArgumentPtr argument) override;
    void Show() override;

private:
    std::shared_ptr<MessageContent> Content() const {
        return std::dynamic_pointer_cast<MessageContent>(this->GetArgument());
    }
    void Write();
    PriceTag& Price() const;
    void OnPositive();
    void OnNegative();
    void Answer(const std::function<void()>& action);

    Ref<SceneObject> m_required;
};
extern template class MessageDialog<UIBase>;
extern template class MessageDialog<UIGameNotificationBase>;
