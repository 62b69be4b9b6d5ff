#pragma once

#include "shop/shop_offer.h"
#include "ui/ui_base.h"

class ClipPlayer;
class UIShopRandomboxRewardSlot;
struct DSProducts_Randombox;

// The base of what shows how a box is opened. It counts for quests and achievements, passing messages wait for its end,
// and the popup that follows lists all that came and offers the same box again.
class UIBoxOpening : public UIBase {
public:
    using Items = WebRequestAPI::Items;
    struct UIArgument : Argument {
        // The i-th of the first says how many of the i-th given item the player had before.
        Items m_previous, m_given;
        const DSProducts_Randombox* m_randombox = nullptr;
        std::function<void()> m_callback;  // when the player closes it
    };

    void OnShow() override;
    void OnHide() override;
    bool AndroidFunc_GoBack() override;
    FIELDS_AFTER(UIBase, m_directingSlot, m_animation)

protected:
    // What a purchase of that box has brought. Bought again, it begins anew.
    template<class T> static void Open(int32_t productID, const Items& previous, const Items& given) {
        Open(TypeName<T>(), productID, previous, given);
    }
    // Starts a clip of the screen from how another one has left things.
    void Play(std::string_view clip, std::string_view from = {});
    void Fill(UIShopRandomboxRewardSlot& cell, size_t position) const;
    void ShowComplete();

    // Closes the screen that has sold the box.
    virtual void CloseShop() const = 0;

    Ref<UIShopRandomboxRewardSlot> m_directingSlot;  // the one in which each thing rises
    Ref<ClipPlayer> m_animation;
    std::shared_ptr<UIArgument> m_opened;

private:
    static void Open(std::string_view screen, int32_t productID, const Items& previous, const Items& given);
    void Count() const;
    void OnPurchase() const;
    void OnSubstitute() const;
    ShopOffer Offer() const;
    WebRequestAPI::OnPurchased OpensAnother() const;
};
