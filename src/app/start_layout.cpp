// The scene "Init". It must open and speak while nothing is loaded: no bundle, no picture, no translation.
#include "core/res_mgr.h"
#include "engine/layout/template.h"

namespace {

constexpr const char* LAYOUT = R"(
<ScreenRoot name="InitScene">
    <add.InitScene/>
    <Object name="Error" field="_Error" active="false">
        <TouchArea name="Retry" width="4000" height="2000" click="OnRetry"/>
        <Label y="112" type="critical" text="🌙"/>
        <Label y="36" type="title" color="value" text="서버에 연결할 수 없습니다"/>
        <Label y="-2" type="note" color="soft" text="네트워크를 확인한 뒤 화면을 터치하면 다시 시도합니다."/>
        <Label y="-64" type="heading" color="value" text="The server cannot be reached"/>
        <Label y="-98" type="note" color="soft" text="Please check the network, then touch the screen to try again."/>
    </Object>
</ScreenRoot>)";

TemplateRef ReadStartScene() {
    static const TemplateRef scene = Template::Read(LAYOUT, "Init");
    return scene;
}

[[maybe_unused]] const bool entered = (ResMgr::startScene = &ReadStartScene, true);

}  // namespace
