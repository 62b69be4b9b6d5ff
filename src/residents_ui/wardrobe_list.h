#pragma once

#include "engine/component.h"
#include "engine/interface/recycling_view.h"
#include "engine/reflect.h"
#include "residents_ui/wardrobe.h"

class RecyclingGrid;
class UICharacterFocusing;

// The list that is open in UICharacterFocusing: what the player has of a kind. What is tapped is put on the resident,
// or taken off; moves are shown before they are taught. What becomes of helpers is up to the screen.
class WardrobeList : public Component {
public:
    void Begin(UICharacterFocusing& screen);  // once
    // Its cells, its lower edge, and what stands in its way. Scrolls to the start unless it keeps its place.
    void Show(CharacterModel& resident, Wardrobe::Kind kind, bool keepsPlace);
    void Refresh();  // with what the player has now
    void Redraw();
    // Has the helper of that key stand out, or nobody.
    void Choose(std::string helper);
    const std::string& ChosenHelper() const { return m_helper; }
    // Where there is none, the list itself.
    SceneObject& FirstCell() const;

    FIELDS(m_loopGridView, m_animationColumnCount, m_animationSlotPadding, m_animationSlotSize, m_animationPadding,
           m_partsColumnCount, m_partsSlotPadding, m_partsSlotSize, m_partsPadding)

private:
    void Fill(RecyclingView::Scroll scroll);
    SceneObject* OnGetItemByIndex(int index);
    SceneObject* HelperCell(int index);
    void TryMove(int32_t id);

    void OnEquipParts(int32_t key);
    void OnUnEquipParts(int32_t key);
    void OnEquipSkinColor(int32_t key);
    void OnUnEquipSkinColor();
    void OnEquipAnimation(int32_t key);
    void OnUnEquipAnimation(int32_t key);
    void SendMoves();

    Ref<UICharacterFocusing> m_screen;
    Ref<CharacterModel> m_model;
    Wardrobe::Kind m_kind{};
    std::vector<int32_t> m_datas;  // items, or kinds of helpers
    int32_t m_triedMove = 0;
    std::string m_helper;
    Ref<RecyclingGrid> m_loopGridView;
    // Moves and friends have wide cells, all else narrow ones.
    int m_animationColumnCount = 4;
    glm::vec2 m_animationSlotPadding{0}, m_animationSlotSize{256, 295};
    glm::vec4 m_animationPadding{0};
    int m_partsColumnCount = 5;
    glm::vec2 m_partsSlotPadding{0}, m_partsSlotSize{200, 250};
    glm::vec4 m_partsPadding{0};
};
