// The stickers that many answers carry.
global using Harbinet.Collections;

// The count-down of a turn, not a timer of the system.
global using ITimer = Zivazo.ITimer;

// The kind of a match, not the one of System.IO.
global using MatchType = Zivazo.MatchType;
