#pragma once

#include "ui/ui_component.h"

class FacilitiesData;
class FacilitiesWorkerData;
class PressedButtonComponent;
class PriceTag;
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
    void Redraw();  // what it costs and makes may be more or less now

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
    PriceTag& Price(std::string_view button) const;
    void DrawWith(std::function<void()> draw);  // now, and with each Redraw

    Ref<PressedButtonComponent> m_pressedButton;
    std::function<void()> m_draw;
};
