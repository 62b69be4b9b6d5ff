#pragma once

#include <string>
#include <string_view>

#include "common/ordered_map.h"
#include "common/singleton.h"

// Where the template of each screen lies: "UI/Common/UIMessagePopup". To add a screen, add its name to its folder's row
// in ui_load_info.cpp.
class UILoadInfo : public Singleton<UILoadInfo> {
public:
    struct UIInfo {
        std::string m_name;
        std::string m_prefabPath;
    };

    void Init();
    const std::string& GetUIPrefebPath(std::string_view name) const;  // empty for a name that isn't there
    const OrderedMap<std::string, UIInfo>& All() const { return m_uiInfoList; }

private:
    OrderedMap<std::string, UIInfo> m_uiInfoList;
};
