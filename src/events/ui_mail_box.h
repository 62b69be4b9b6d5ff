#pragma once

#include "engine/interface/recycling_list.h"
#include "player/mail_box.h"
#include "ui/ui_base.h"

// The letters that lie in the box now.
class UIMailBox : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    using Mails = decltype(MailBox::GetMails());
    void Fill(Mails mails);
    SceneObject* OnGetItemByIndex(int index);

    Ref<RecyclingList> m_loopListView;
    Mails m_datas;
};
