#pragma once

#include "net/web_request_api.h"
#include "ui/ui_base.h"

class ClipPlayer;
class ModelStage;
class PlaySfx;
class UIShopRandomboxRewardSlot;
struct DSProducts_Randombox;

// The opening of a box: it trembles and bursts, and what was in it comes out tap by tap. As many things as there are
// cells end side by side; of fewer only the first rises, and the popup that follows lists them all.
class UIShopRandomboxRewardGet : public UIBase {
public:
    using Items = WebRequestAPI::Items;
    struct UIArgument : Argument {
        // The i-th of the first says how many of the i-th given item the player had before.
        Items m_previous, m_given;
        const DSProducts_Randombox* m_randombox = nullptr;
        std::function<void()> m_callback;  // when the player closes it
    };
    static ArgumentPtr Sample();
    // What a purchase of that box has brought.
    static void Open(int32_t productID, const Items& previous, const Items& given);

    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    bool AndroidFunc_GoBack() override;

    // Called by its clips.
    void OpenRewardChest();
    void OnIdleBox();

    FIELDS_AFTER(UIBase, m_directingSlot, m_givenSlots, m_animation, m_sounds)

private:
    void OnNext();
    void OnSkip();
    void OnFinished();
    void OnOk();
    void OnPurchase() const;
    void OnSubstitute() const;

    bool HoldsAll() const;  // a thing for each cell
    void Count() const;     // for quests and achievements
    void ShowBox();
    void Play(std::string_view clip, std::string_view from = {});
    void Fill(UIShopRandomboxRewardSlot& cell, size_t position) const;
    void Reveal(std::string_view from, std::string_view clip);
    void ShowComplete();
    void BuyAgain(PurchasePaymentType payment) const;

    Ref<UIShopRandomboxRewardSlot> m_directingSlot;  // the one in which each thing rises
    std::vector<Ref<UIShopRandomboxRewardSlot>> m_givenSlots;
    Ref<ClipPlayer> m_animation;
    Ref<PlaySfx> m_sounds;  // of the things, climbing

    Ref<SceneObject> m_model;
    Ref<ClipPlayer> m_chest;  // of the model; its default clip opens it
    Ref<ModelStage> m_root;
    Ref<SceneObject> m_effect;
    std::shared_ptr<UIArgument> m_opened;
    size_t m_index = 0;  // of the next thing
    bool m_isClosed = true;
};
