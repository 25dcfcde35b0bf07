#pragma once

class Object;

// Somebody comes in a moment of joy: the object grows from its place on the ground and overshoots a little.
void JumpIn(Object& place);
