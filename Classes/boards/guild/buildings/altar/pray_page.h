#pragma once

class Page;

/// Creates the altar's second page, on which players pray for a piece of equipment to improve its attributes.
Page* createPrayPage();
