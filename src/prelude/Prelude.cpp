// A precompiled header needs a source file to be made with.
