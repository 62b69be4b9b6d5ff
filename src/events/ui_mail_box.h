#pragma once

#include "engine/interface/recycling_list.h"
#include "player/mail_box.h"
#include "ui/ui_base.h"

// The letters that lie in the box now. One that ends meanwhile can still be taken for a while, and then goes with a
// word.
class UIMailBox : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    void Fill(MailBox::Mails mails);
    SceneObject* OnGetItemByIndex(int index);

    Ref<RecyclingList> m_loopListView;
    MailBox::Mails m_datas;
};
