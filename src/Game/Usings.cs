// The kind of a match, not the one of System.IO.
global using MatchType = Zivazo.MatchType;
