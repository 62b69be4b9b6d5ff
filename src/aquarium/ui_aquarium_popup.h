#pragma once

#include "aquarium/ui_aquarium_bowl_popup.h"
#include "engine/interface/recycling_view.h"

class RecyclingList;

// A bowl with all that is in it, by kind; it grows here, too, and can be emptied.
class UIAquariumPopup : public UIAquariumBowlPopup {
public:
    struct UIArgument : BowlArgument {
        std::function<void()> m_calback = {};  // when it closes
    };
    static UIArgument Sample();

    UIAquariumPopup() { m_sparkleSeconds = 10; }
    void OnCreate() override;
    void OnShow() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Hide() override;

    FIELDS_AFTER(UIBase, m_loopDecoListView, m_loopPetListView)

private:
    using Kinds = std::vector<std::pair<int32_t, int32_t>>;  // of items, with how many are in the bowl

    void OnReset();
    void Fill(RecyclingView::Scroll scroll);
    void List(RecyclingView::Scroll scroll);
    static SceneObject* OnGetByIndex(RecyclingList& list, const Kinds& kinds, int index);

    Ref<RecyclingList> m_loopDecoListView, m_loopPetListView;
    Kinds m_decoDatas, m_petDatas;
};
