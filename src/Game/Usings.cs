// The backend's client, which every area talks to.
global using Harbinet.Backend;

// The stickers that many answers carry.
global using Harbinet.Collections;

// The kind of a match, not the one of System.IO.
global using MatchType = Zivazo.MatchType;

// The count-down of a turn, not a timer of the system.
global using ITimer = Zivazo.ITimer;

// The engine's scenes. The class of the same name in the foundation shows one screen after the other.
global using SceneManager = Harbinet.Engine.SceneManager;
