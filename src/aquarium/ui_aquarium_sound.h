#pragma once

#include "ui/ui_base.h"

class RecyclingList;
struct DSSound;

// What one hears in the aquarium, to choose from. The chosen sound stays for every later visit.
class UIAquariumSound : public UIBase {
public:
    struct UIArgument : Argument {
        std::function<void()> m_callback;  // when it is closed
    };

    // Over the main theme, which plays on softly. Nothing changes when it plays already.
    static void Play(int32_t soundID, float fadeSeconds);

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh() override;

    FIELDS_AFTER(UIBase, m_loopListView)

private:
    SceneObject* OnGetItemByIndex(int index);
    void OnClose();

    Ref<RecyclingList> m_loopListView;
    std::vector<const DSSound*> m_datas;  // those that the player owns first
    std::function<void()> m_callback;
};
