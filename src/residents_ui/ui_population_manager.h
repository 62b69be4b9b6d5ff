#pragma once

#include "engine/interface/recycling_grid.h"
#include "ui/ui_base.h"

// The album of all who live on the whale, and could. An inhabitant is born at the hatchery, a helper comes with its
// growth items.
class UIPopulationManager : public UIBase {
public:
    enum class TabType { Character, Npc };

    void SetItems(TabType tabType);
    // Leads a player who has never done it to their first child. Once that is there, the rest is told.
    void StartCreateChildGuide();
    static void EndCreateChildGuide();

    void OnCreate() override;
    using UIBase::OnRefresh;
    void OnRefresh() override;
    void Show() override;

    Ref<RecyclingGrid> m_loopListView, m_loopGridView;  // of faces, and of helpers
    FIELDS_AFTER(UIBase, m_loopListView, m_loopGridView)

private:
    void SetCounts();
    SceneObject* CharacterAt(int index);
    SceneObject* NpcAt(int index);
    void CreateCharacter(int32_t characterID);
    void OnCollection();

    TabType m_tabType = TabType::Character;
};
