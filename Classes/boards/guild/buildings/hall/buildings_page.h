#pragma once

class Page;

/// The hall's second page: how the guild stands, and each of its buildings.
Page* createBuildingsPage();
