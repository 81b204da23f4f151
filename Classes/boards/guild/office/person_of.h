#pragma once

class Person;
class QZGuildMember;

/// For his face, his menu, and the window that tells more of him.
Person* personOf(const QZGuildMember& member);
