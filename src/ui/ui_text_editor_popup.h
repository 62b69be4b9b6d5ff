#pragma once

#include "ui/ui_base.h"

class InputField;
class PriceTag;

// Asks for a name, perhaps at a price. It keeps the text clean and as short as names are; what the name is for is the
// caller's business, and so is closing the dialog, usually once the server has taken the name:
//
//     UIManager::Instance().ShowUI<UITextEditorPopup>({
//         .m_type = UITextEditorPopup::PopupType::YesOrNo,
//         .m_header = Text(Words::NewName),
//         .m_modify = [](const std::string& name) { WebRequestAPI::Rename(name, CloseEditor); },
//     });
class UITextEditorPopup : public UIBase {
public:
    enum class PopupType { OK, YesOrNo };  // OK: there has to be a name
    struct UIArgument : Argument {
        PopupType m_type = PopupType::OK;
        std::string m_header;
        std::string m_title;
        std::string m_desc;
        std::string m_defaultText;
        int32_t m_modifyRequiredItemID = 0;  // 0: costs nothing
        int32_t m_modifyRequiredValue = 0;
        // Also comes when the player can't pay: UINotEnoughItemPopup is for that.
        std::function<void(const std::string& text)> m_modify;
        std::function<void()> m_cancel;  // once it is closed; for OK, it brings a button that closes
        std::function<bool(const std::string& text)> m_check;  // false: nothing happens, it has told the player why
        bool m_interactable = true;                            // false: shows the text only
        std::string m_positiveBtnText;
        std::string m_negativeBtnText;

        bool HasCost() const { return m_modifyRequiredItemID != 0 && m_modifyRequiredValue != 0; }
    };
    static UIArgument Sample();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh(ArgumentPtr argument) override;
    void OnShow() override;
    bool AndroidFunc_GoBack() override;
    bool GivesWay() override;  // false: there has to be a name first

    FIELDS_AFTER(UIBase, m_inputField)

private:
    void OnValueChanged(const std::string& typed);
    void OnClick();
    void OnCancel();
    PriceTag& Price() const;

    Ref<InputField> m_inputField;
    std::string m_name;  // what stands there
};
