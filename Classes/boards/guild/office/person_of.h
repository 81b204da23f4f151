#pragma once

class Person;
class QZGuildMember;

/// Returns a guild member as a `Person`, which is needed for their face, their menu and the window about them.
Person* personOf(const QZGuildMember& member);
