// For targets that need a source file, but may have none of their own.
