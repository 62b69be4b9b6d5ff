#pragma once

#include "ui/ui_component.h"

class BigInt;
class FacilitiesData;
class FacilitiesWorkerData;
class PressedButtonComponent;
struct DSFacilities;

// A row of the list of all facilities: what one stands for, what it makes, and what it would make. It serves all
// templates of these rows, of which each has only the parts that its row needs.
class UIFacilitiesUpgradeSlot : public UIComponent {
public:
    void SetRequiredLevel(int32_t level);  // of the whale, for those below
    void SetLockedSlot(const DSFacilities& row);
    void SetNextUnlockSlot(const DSFacilities& row);
    void SetFacilities(const DSFacilities& row);
    void SetFacilitiesAndWorker(const DSFacilities& row);
    void SetWorker(const FacilitiesData& record, const FacilitiesWorkerData& worker);

    void OnCreate() override;

    int32_t m_facilitiesKey = 0;

private:
    void OnFacilitiesCreate();
    void OnFacilitiesLevelUp(int32_t id);
    void OnFacilitiesGradeUp();
    void OnWorkerLevelUp();
    void OnHeld();

    void SetBase(const DSFacilities& row);
    void DrawFacilities(const DSFacilities& row, const FacilitiesData& record);
    void DrawBase(const DSFacilities& row, const FacilitiesData& record);

    void Write(std::string_view text, std::string words);
    void Picture(std::string_view image, const Sprite* sprite);
    void Show(std::string_view part, bool shown);
    void ShowGain(const FacilitiesData& record, int32_t capabilityID, int32_t value);
    // A button with its price; where that can't be paid, what lies over it says so.
    void Offer(std::string_view button, std::string_view excuse, int32_t itemID, const BigInt& cost);

    Ref<PressedButtonComponent> m_pressedButton;
    std::function<void()> m_refresh;
};
