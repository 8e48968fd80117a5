// What nearly every file of the shell and of the game speaks of: the engine and the parts of screens.
global using System.Numerics;
global using Harbinet.App;
global using Harbinet.Engine;
global using Harbinet.FoundationEngine;
global using Harbinet.Ui;
global using Zivazo;
global using static Harbinet.Ui.Kit;

// The way to the server.
global using Harbinet.Backend;

// The engine's scenes. The class of the same name in the foundation shows one screen after the other.
global using SceneManager = Harbinet.Engine.SceneManager;
