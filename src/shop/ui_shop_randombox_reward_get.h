#pragma once

#include "shop/ui_box_opening.h"

class ModelStage;
class PlaySfx;

// The opening of a box: it trembles and bursts, and what was in it comes out tap by tap. As many things as there are
// cells end side by side; of fewer only the first rises, and the popup that follows lists them all.
class UIShopRandomboxRewardGet : public UIBoxOpening {
public:
    static UIArgument Sample();
    static void Open(int32_t productID, const Items& previous, const Items& given) {
        UIBoxOpening::Open<UIShopRandomboxRewardGet>(productID, previous, given);
    }

    void OnCreate() override;
    void OnShow() override;

    // Called by its clips.
    void OpenRewardChest();
    void OnIdleBox();

    FIELDS_AFTER(UIBoxOpening, m_givenSlots, m_sounds)

protected:
    void CloseShop() const override;

private:
    void OnNext();
    void OnSkip();
    void OnFinished();
    void OnOk();

    bool HoldsAll() const;  // a thing for each cell
    void ShowBox();
    void Reveal(std::string_view from, std::string_view clip);

    std::vector<Ref<UIShopRandomboxRewardSlot>> m_givenSlots;
    Ref<PlaySfx> m_sounds;  // of the things, climbing

    Ref<SceneObject> m_model;
    Ref<ClipPlayer> m_chest;  // of the model; its default clip opens it
    Ref<ModelStage> m_root;
    Ref<SceneObject> m_effect;
    size_t m_index = 0;  // of the next thing
    bool m_isClosed = true;
};
