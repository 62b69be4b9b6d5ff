#pragma once

#include "ui/ui_component.h"

struct DSWhale_Recipe;

// A dish among the recipes: what comes of it, how many the player has, and whether it could be cooked now.
class UIWhaleFoodSlot : public UIComponent {
public:
    using OnRecipe = std::function<void(const DSWhale_Recipe& recipe)>;

    void Set(const DSWhale_Recipe& recipe, OnRecipe callback);
    void SetTooltip(const DSWhale_Recipe& recipe);  // only the picture, below an ingredient

    void OnCreate() override;

private:
    void ShowDish();
    void ShowIf(std::string_view image, bool shown);  // where the slot has it

    const DSWhale_Recipe* m_data = nullptr;
    OnRecipe m_callback;
};
