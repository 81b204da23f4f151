#pragma once

class Page;

/// Creates the hall's second page: the guild's level and size, and a list of its buildings.
Page* createBuildingsPage();
