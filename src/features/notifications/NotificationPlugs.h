/*
 * Declares the one call that connects notifications to their callers.
 */
#pragma once

void PlugNotifications();
