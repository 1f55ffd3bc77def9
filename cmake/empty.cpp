// For targets that need a source and may have none of their own.
