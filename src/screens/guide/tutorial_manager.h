#pragma once

#include <string>
#include <vector>

#include "core/notices.h"
#include "core/singletons.h"
#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "ui/screen_hooks.h"

class Label;
class Sprite;
class TextureView;
class TutorialBlockArea;
class TutorialPointer;

// The guiding hand: an overlay over the ordinary screens that shows a newcomer around. Each step is a row of
// the table tutorialdesc: somebody says something, in a box, a bubble or with a picture, and the screen is
// masked but for the thing meant. A touch leads to the next step; where the player must use that thing, the
// tour goes on with the moment that comes of it (moments.cpp). What lies beside the hole takes no touches.
//
// Nobody is caught in a step: when what it waits for is not on the screen, or leads nowhere, a touch goes on.
// Only the end of a chapter has to be earned: until what leads there is done after all, the tour stands
// aside.
class TutorialManager : public TSingletonPrefab<TutorialManager> {
public:
    enum class CHARACTER { BERGKAMP = 0, HARIN = 1, MY_CHARACTER = 9 };
    enum class TEXT_TYPE { DIALOG, BUBBLE, FULLIMAGE };

    static inline Ref<TutorialManager> current;  // none before something was shown

    void StartTutorial(int key);
    // A talk in pages. With tutoDialog it belongs to the tour, which goes on afterwards.
    void ShowDialog(int character, const std::string& text, PopupCallback callback, bool tutoDialog);
    // Who speaks in the dialog on show stands large before the evening, and hides the window below.
    void ComeForward();
    // That dialog leaves the lower buttons free: it speaks of them.
    void StandHigh();
    void ShowBubble(int character, const std::string& text, Vec2 position);
    void ShowFullScreenImage(const std::string& imageName);
    void SetBlockArea(int type, Vec2 leftTop, Vec2 rightBottom, bool blockTutorialStep);
    void HideBlockArea();
    void CloseTutorialObj();
    // A touch beside what it points at.
    void TutorialStep();
    // The tour is over for good.
    void SkipTutorial();
    bool IsOnShow() const;
    // Its bubble lies over this part of the screen.
    bool Hides(const Rect& place) const;
    // It points at something that the player has to use now.
    bool IsTouchAwaited() const;
    // On show, or shown last.
    int Step() const { return tutorialKey_; }

    // Pages of three lines.
    static std::vector<std::string> SplitText(const std::string& text);
    static std::string GetCharacterImageName(TEXT_TYPE type, CHARACTER character);
    static std::string GetCharacterName(CHARACTER character);

    void Created() override;
    void Frame() override;

private:
    void InitTutorialObject();
    void ShowPage();
    void PointAt(const std::string& target);
    // The mask stays around what the step points at, which may move, come and go.
    void FollowTarget();
    // A window or popup has come over what it points at: it waits until that has gone.
    bool IsCovered() const;
    bool CanGoOn() const;

    Ref<TutorialBlockArea> _BlockArea;
    Ref<Object> _TutorialObj;
    Ref<TutorialPointer> _Pointer;
    Ref<Sprite> _BubbleCharacterSprite;
    Ref<Object> _DialogObj;
    Ref<Label> _DialogCharacterName;
    Ref<Sprite> _DialogCharacterSprite;
    Ref<Label> _DialogTalkText;
    Ref<Object> _DialogWords;  // both
    Ref<Object> _Stage;        // with the guild master on it
    Ref<Sprite> _Friend;       // of the player's, beside him
    Ref<Object> _FullImageObj;
    Ref<TextureView> _FullImageTexture;
    Ref<Object> _SkipTutorial;
    std::vector<Ref<Object>> _Next;  // says that a touch goes on

    int tutorialKey_ = 0;
    bool blockTutorialStep_ = false;
    bool tutoDialog_ = false;
    CHARACTER curCharacter_ = CHARACTER::BERGKAMP;
    std::vector<std::string> dialogText_;
    size_t textIndex_ = 0;
    PopupCallback popupCallback_;

    int mask_ = 0;
    std::string scene_;     // what is said there is not taken along
    Rect seen_;             // what it points at, in the last picture: only a touch there is meant
    bool isUsed_ = false;   // it was touched
    float inVain_ = 0;      // seconds since then, or since the target was last seen
    float longLine_ = 0;    // of a talk
    float highDialog_ = 0;  // with a portrait
    float bottom_ = 0;      // where a talk stands

    FIELDS(TutorialManager, _BlockArea, _TutorialObj, _Pointer, _BubbleCharacterSprite, _DialogObj,
           _DialogCharacterName, _DialogCharacterSprite, _DialogTalkText, _DialogWords, _Stage, _Friend,
           _FullImageObj, _FullImageTexture, _SkipTutorial, _Next)
    ACTIONS(TutorialManager, SkipTutorial)
};
