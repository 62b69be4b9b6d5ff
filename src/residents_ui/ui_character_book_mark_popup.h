#pragma once

#include "engine/interface/recycling_view.h"
#include "ui/ui_base.h"

class RecyclingList;
class UIAffectionRewards;

// The album of everybody who lives, works or is a guest on the whale. Workers and visitors who are still missing stand
// there, too.
class UICharacterBookMarkPopup : public UIBase {
public:
    enum class ListMode : uint8_t { Normal, Worker, Special };
    // How residents are sorted; and which of the workers or visitors are shown.
    enum class SortingAndFilterType : uint8_t {
        Affection,
        Favorite,
        EquippedParts,
        New,
        All,
        Possession,
        NotPossessed
    };
    struct UIArgument : Argument {
        bool m_disableTabs = false;        // only residents, for somebody who looks for favourites
        std::function<void()> m_callback;  // when the player closes it by its button
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

    void OnSelectMode(ListMode mode);
    void OnSortingAndFilter(ListMode mode, SortingAndFilterType type);
    void SetMark(const std::string& key);

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    struct CharacterSlotInfo {
        bool m_child = false;
        std::string m_id;
    };
    struct WorkerAndSpecialSlotInfo {
        enum WorkerAndSpecialSlotType : uint8_t {
            PossessionLabel,
            PossessionSlots,
            NotPossessedLabel,
            NotPossessedSlots
        };
        WorkerAndSpecialSlotType m_type = PossessionLabel;
        int32_t m_id = 0;  // of a facility or a visitor; 0 on labels
    };
    using SlotInfos = std::vector<WorkerAndSpecialSlotInfo>;

    void Sort(SortingAndFilterType type);
    static SlotInfos Filter(SortingAndFilterType type, const std::vector<int32_t>& owned,
                            const std::vector<int32_t>& missing);
    void SetReverse(bool reverse);
    void ShowList(RecyclingView::Scroll scroll);  // that was chosen, or what is said in its place
    bool ListsEverybody() const;
    void OnSort(SortingAndFilterType type);
    void OnSortOrder();
    SceneObject* OnGetItemByIndex(int index);
    SceneObject* WorkerAt(const WorkerAndSpecialSlotInfo& info);
    SceneObject* SpecialAt(const WorkerAndSpecialSlotInfo& info);
    void OnShop();
    void OnClose();

    ListMode m_listMode = ListMode::Normal;
    SortingAndFilterType m_sortingType = SortingAndFilterType::Affection;
    Ref<RecyclingList> m_loopListView;
    int m_totalSize = 0;
    std::vector<CharacterSlotInfo> m_characterDatas;
    SlotInfos m_specialDatas, m_workerDatas;
    int32_t m_maxBookMarkCount = 0;
    std::vector<std::string> m_bookmark;  // residents who have one
    bool m_reverse = false;
    Ref<UIAffectionRewards> m_affectionRewards;
};
