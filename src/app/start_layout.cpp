// The scene "Init". It must open and speak while nothing is loaded: no bundle, no picture, no translation.
// Its page comes after a second: where all goes well, the title is there by then.
#include "core/res_mgr.h"
#include "engine/layout/template.h"

namespace {

constexpr const char* LAYOUT = R"(
<ScreenRoot name="InitScene">
    <add.InitScene/>
    <Panel name="Page" field="_Page" active="false">
        <add.TweenAlpha from="0" to="1" duration="0.6" unscaled="true" playOnShow="true"/>
        <Label y="112" type="critical" text="🌙"/>
        <Panel name="Waiting" field="_Waiting">
            <add.TweenAlpha from="1" to="0.5" duration="1.1" ease="InOutQuad" unscaled="true" repeat="PingPong" playOnShow="true"/>
            <Label y="36" type="title" color="value" text="불러오는 중"/>
            <Label y="0" type="heading" color="value" text="Loading"/>
        </Panel>
        <Object name="Error" field="_Error" active="false">
            <TouchArea name="Retry" width="4000" height="2000" click="OnRetry"/>
            <Label y="36" type="title" color="value" text="서버에 연결할 수 없습니다"/>
            <Label y="-2" type="note" color="soft" text="네트워크를 확인한 뒤 화면을 터치하면 다시 시도합니다."/>
            <Label y="-64" type="heading" color="value" text="The server cannot be reached"/>
            <Label y="-98" type="note" color="soft" text="Please check the network, then touch the screen to try again."/>
        </Object>
    </Panel>
</ScreenRoot>)";

TemplateRef ReadStartScene() {
    static const TemplateRef scene = Template::Read(LAYOUT, "Init");
    return scene;
}

[[maybe_unused]] const bool entered = (ResMgr::startScene = &ReadStartScene, true);

}  // namespace
