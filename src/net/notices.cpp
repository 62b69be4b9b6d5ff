#include "net/notices.h"

#include "core/changes.h"
#include "engine/log.h"
#include "net/platform_kit.h"

void Notices::RefreshNotice() {
    PlatformKit::Instance().GetBadges([](const std::vector<PlatformKit::Badge>& badges) {
        IsNew = std::ranges::any_of(badges, [](PlatformKit::Badge badge) {
            return badge == PlatformKit::Badge::News || badge == PlatformKit::Badge::Notice;
        });
        Log::Info("news: {}", IsNew);
        Changes::Note(Change::Events);
    });
}
