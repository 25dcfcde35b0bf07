#pragma once

#include <string>

#include "engine/layout/template.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

class Arrangement;
class Label;
class Sprite;
class ToggleGroup;

class FriendCard : public Component {
public:
    void ShowPet(int key, const std::string& name, int model);

private:
    Ref<Sprite> _Picture;
    Ref<Label> _Name;

    FIELDS(FriendCard, _Picture, _Name)
};

// The short way through the first tutorial: a newcomer picks a first pet and goes on to the lobby.
class FirstFriend : public Component {
public:
    void Started() override;

private:
    void OnStart();
    void Keep();
    void Choose();
    void Finish();
    void SetOut();
    template <class Packet>
    void Ask(const Packet& packet, void (FirstFriend::*next)());

    Ref<ToggleGroup> _Cards;
    TemplateRef card;
    size_t kept_ = 0;  // earlier tries count, too
    bool isUnderWay_ = false;

    FIELDS(FirstFriend, _Cards, card)
    ACTIONS(FirstFriend, OnStart)
};
