#pragma once

#include "engine/interface/recycling_view.h"
#include "player/character_data.h"
#include "ui/ui_base.h"

class CharacterModel;
class RecyclingList;

// The cupboard: all that the player has of a kind, and below it what they don't have yet.
class UICharacterResourcesPopup : public UIBase {
public:
    enum class ListType : uint8_t {
        Color,
        SpecialSkin,
        BackParts,
        HeadParts,
        FootParts,
        Friends,
        Animation,
        FaceParts
    };
    struct UIArgument : Argument {
        ListType m_listType = ListType::Color;
        CharacterModel* m_model = nullptr;
        std::function<void(ListType)> m_onChangedValue;  // told which list is open, also when it closes
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    void Hide() override;

    void StartCharacterInventoryGuide();

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    enum class SlotType : uint8_t { PossessionLabel, PossessionSlots, NotPossessedLabel, NotPossessedSlots };
    struct SlotInfo {
        SlotType m_slotType;
        std::vector<int32_t> m_keys;
        std::vector<std::string> m_uids;  // of the helpers that the player has, in the same order
    };
    struct Group {
        std::vector<int32_t> keys;
        std::vector<std::string> uids;
    };

    void Open(ListType list);
    void Fill(RecyclingView::Scroll scroll);
    void Append(const Group& group, SlotType label, SlotType slots);
    SceneObject* OnGetItemByIndex(int index);
    void UnlockParts();
    void OnBack();
    std::pair<Group, Group> Contents() const;  // what the player has, and what they don't have

    ListType m_listType = ListType::Color;
    Ref<RecyclingList> m_loopListView;
    int m_totalSize = 0;
    Ref<CharacterModel> m_model;
    std::vector<SlotInfo> m_datas;
    std::function<void(ListType)> m_onChangedValue;
};
