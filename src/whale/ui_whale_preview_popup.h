#pragma once

#include "common/big_int.h"
#include "ui/ui_base.h"

class ModelStage;
struct DSItem;

// A colour on a small whale, or a thing to set upon it, which turns under the finger. Where the whale is being dressed,
// the player can put it on from there, or buy it.
class UIWhalePreviewPopup : public UIBase {
public:
    struct UIArgument : Argument {
        const DSItem* m_item = nullptr;
        int32_t m_productID = 0;  // what brings it, where it is for sale
        bool m_onlyView = false;
    };
    static UIArgument Sample();

    void OnCreate() override;
    void OnShow() override;
    void OnRefresh(ArgumentPtr argument) override;
    void OnRefresh() override;
    void Hide() override;
    void OnHide() override;

    FIELDS_AFTER(UIBase, m_stage)

private:
    void Fill();
    void ShowModel();
    void ShowButtons();
    void OnEquip();
    void OnUnEquip();
    void OnUnlock();
    void OnNotEnough();
    void BuyProduct();
    void CloseWithCupboard();
    void StartDecoratingGuide();

    UIArgument m_opened;
    Ref<ModelStage> m_stage;
};
