#include "devtools/menu/pages/PirkInfoItem.h"

#include <fmt/format.h>

#include "core/screen/ScreenUtils.h"
#include "core/threading/RoutineManager.h"
#include "core/utils/Clipboard.h"
#include "devtools/menu/PirkController.h"
#include "devtools/menu/PirkFastMenu.h"
#include "devtools/menu/PirkMonitors.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUiTemplates.h"
#include "devtools/menu/pages/PirkAdjustId.h"
#include "engine/Application.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::devtools {

namespace {

// The rows below one heading.
class InfoBlock {
public:
    InfoBlock(PirkFastMenu* menu, const std::string& heading) : _menu(menu) {
        PirkUiExtensions::SetFontSize(menu->CreateLabel(heading), 16);
    }

    PirkButton* Add(const std::string& title, const std::string& value = {}) {
        PirkButton* row = _menu->CreateButton(title)->SetSubText(PirkUiExtensions::ToUI(value));
        row->Clicked.AddCall(row, [menu = _menu, row] {
            menu->ShowHint(row->MainText() + " copied.", [row] { Clipboard::Set(row->SubText()); });
        });
        _rows.emplace_back(row);
        return row;
    }

    void AddExternal(const std::string& title, const char* key) {
        PirkUiExtensions::AddStringValue(_menu->Values(), key, Add(title));
    }

    // The text only looks like JSON: nothing in it is escaped.
    std::string ToFakeJson(const char* name) const {
        std::vector<std::string> lines;
        for (const auto& row : _rows)
            lines.push_back(fmt::format("\n    \"{}\": \"{}\"", row->MainText(), row->SubText()));
        return fmt::format("\n  \"{}\": {{{}\n  }}", name, fmt::join(lines, ","));
    }

private:
    Ref<PirkFastMenu> _menu;
    std::vector<Ref<PirkButton>> _rows;
};

void BindResolution(PirkValueList& values, PirkButton* row) {
    struct Known {
        PirkResolution Size;
        bool IsWidthOriginal = true, IsHeightOriginal = true;
    };
    auto known = std::make_shared<Known>();
    auto show = [known, row] {
        PirkUiExtensions::ResolutionToUI(known->Size, known->IsWidthOriginal && known->IsHeightOriginal, row);
    };
    PirkUiExtensions::AddValue<int>(values, PirkMessages::ResolutionWidth, -1, [=](int width, bool original) {
        known->Size.Width = width;
        known->IsWidthOriginal = original;
        show();
    });
    PirkUiExtensions::AddValue<int>(values, PirkMessages::ResolutionHeight, -1, [=](int height, bool original) {
        known->Size.Height = height;
        known->IsHeightOriginal = original;
        show();
    });
    show();
}

Routine BindInstallationIdLater(Ref<PirkFastMenu> menu, Ref<PirkButton> row) {
    co_await WaitReal(1);
    if (menu) PirkUiExtensions::AddStringValue(menu->Values(), PirkMessages::Adfv, row.Get())->ForceValueChanged();
}

InfoBlock AddSystemBlock(PirkFastMenu* menu) {
    const int versionCode =
        platform::AndroidInvoker::FindClass(PirkNativeClasses::AppUtils)->CallStatic<int>("GetVersionCode", {});
    InfoBlock block(menu, "SYSTEM");
    block.AddExternal("App Version", PirkMessages::AppVersion);
    block.Add("Build Version", PirkUiExtensions::ToUI(versionCode, true));
    block.Add("Engine Version", ApplicationOptions::BuildVersion());
    block.AddExternal("ADS Version", PirkMessages::AdsVersion);
    block.Add("Device Type", EnumName(ScreenUtils::DeviceType()));
    BindResolution(menu->Values(), block.Add("Resolution"));
    return block;
}

InfoBlock AddIdsBlock(PirkFastMenu* menu) {
    InfoBlock block(menu, "IDS");
    auto showAdjustId = [row = block.Add("ADID")](const std::string& id, bool) {
        row->SetSubText(PirkUiExtensions::ToUI(id));
    };
    std::make_shared<PirkAdjustId>()->Attach(menu->Values())->OnChangedCallback(showAdjustId);
    block.AddExternal("QORV", PirkMessages::Qorv);
    block.AddExternal("AdvertisingId", PirkMessages::AdvertisingId);
    RoutineManager::Instance()->StartCor(BindInstallationIdLater(menu, block.Add("IDFV")));
    block.AddExternal("ZOLM", PirkMessages::Zolm);
    return block;
}

}  // namespace

Node* PirkInfoItem::CreateView(Node* parent) {
    PirkFastMenu* menu = PirkUiTemplates::GetFastMenuInstance(parent, GetItemName());
    const InfoBlock system = AddSystemBlock(menu);
    menu->CreateSpace(26);
    const InfoBlock ids = AddIdsBlock(menu);
    menu->CreateSpace(16);

    auto copyText = [system, ids] { return "{" + system.ToFakeJson("System") + "," + ids.ToFakeJson("IDs") + "\n}"; };
    PirkUiExtensions::SetBlueArrowStyle(menu->CreateButton("Copy to Clipboard", [=] { Clipboard::Set(copyText()); }));
    PirkUiExtensions::SetBlueArrowStyle(
        menu->CreateButton("Share to ...", [=] { PirkController::ShareTo(copyText()); }));
    menu->StartRefresh();
    return menu->GetNode();
}

}  // namespace vellicor::devtools
