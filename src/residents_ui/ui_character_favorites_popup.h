#pragma once

#include "ui/ui_base.h"

class CharacterData;
class RecyclingGrid;

// Chooses up to four favourites who come to somebody's side. Their places fill up in the order of choice.
class UICharacterFavoritesPopup : public UIBase {
public:
    struct UIArgument : Argument {
        std::string m_key;                                                // of the resident whom they come to
        std::function<void(const std::vector<std::string>&)> m_callback;  // with the keys of those chosen, in order
    };

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;
    FIELDS_AFTER(UIBase, m_loopListView)

private:
    SceneObject* OnGetItemByIndex(int index);
    void SetSelect(const std::string& key);
    void ShowSelected();
    void OnOk();
    void OnShortCut();

    Ref<RecyclingGrid> m_loopListView;
    std::vector<CharacterData*> m_datas;  // the candidates
    size_t m_maxSelectCount = 4;
    std::function<void(const std::vector<std::string>&)> m_callback;
    std::vector<std::string> m_selected;
};
