#pragma once

class Page;

/// The altar's second page: prayers over a piece of his.
Page* createPrayPage();
