#include "aquarium/ui_aquarium_reward_component.h"
#include "common/game_util.h"
#include "common/tables/aquarium_rows.h"
#include "data/localization.h"
#include "data/words.h"
#include "player/aquarium_container.h"
#include "ui/screen_samples.h"

// What the pets and decorations in all bowls bring on the island, and how many it takes for more.
class UIAquariumRewardPopup : public UIBase {
public:
    void OnCreate() override {
        UIBase::OnCreate();
        AddClickListener<&UIAquariumRewardPopup::Hide>("Btn_Back");
    }
    void OnShow() override {
        UIBase::OnShow();
        OnRefresh();
    }
    void OnRefresh() override {
        constexpr int32_t PetsText = 1540, PropsText = 1541;
        Setting("aquarium_pet", UserData::UserAquarium->TotalActivePets(), "Gold", PetsText);
        Setting("aquarium_prop", UserData::UserAquarium->TotalActiveProps(), "Heart", PropsText);
    }

private:
    void Setting(std::string_view key, int32_t total, std::string_view gain, int32_t nextText) {
        constexpr int32_t Plain = 100;
        const DSAquarium_Rewards* tier = UIAquariumRewardComponent::GetReward(key, total);
        const DSAquarium_Rewards* next = UIAquariumRewardComponent::GetNextReward(key, total);
        SetText(fmt::format("Increase{}Value", gain),
                GameUtil::Format(Text(Words::Percent), tier ? tier->CapabilityValue : Plain));
        SetText(fmt::format("NextConditional{}Value", gain),
                next ? GameUtil::Format(Text(nextText), next->ActiveCount) : "");
        const std::string progress = fmt::format("{}Progress", gain);
        SetActive(progress, next);
        if (next) GetImage(progress)->SetFillAmount(float(total) / float(next->ActiveCount));
    }
};
REGISTER_SCREEN(UIAquariumRewardPopup);
