// What nearly every file here speaks of: the engine, the interface's parts, and the running game.
global using System.Numerics;
global using Harbinet.App;
global using Harbinet.Engine;
global using Harbinet.FoundationEngine;
global using Harbinet.Ui.Kit;
global using Zivazo;
global using static Harbinet.Ui.Kit.Kit;

// The backend's client, which every area talks to.
global using Harbinet.Backend;

// The stickers that many answers carry.
global using Harbinet.Collections;

// The engine's scenes. The class of the same name in the foundation shows one screen after the other.
global using SceneManager = Harbinet.Engine.SceneManager;
