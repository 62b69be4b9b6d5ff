#pragma once

#include "player/mail_box.h"
#include "ui/ui_component.h"

// A letter with the present in it: to be taken as it is, or more of it for a film or a pass.
class UIMailSlot : public UIComponent {
public:
    using Mail = std::shared_ptr<const MailBox::MailData>;
    void Set(const Mail& mail);

private:
    // Of the letter that was tapped: the row may show another one by now.
    static void OnGet(const Mail& mail, MailGetRewardType type);
};
