// What nearly every file of the shell and of the game speaks of: the engine, the parts of screens and the way to the server.
global using System.Numerics;
global using Harbinet.App;
global using Harbinet.Backend;
global using Harbinet.Engine;
global using Harbinet.FoundationEngine;
global using Harbinet.Ui;
global using Zivazo;
global using static Harbinet.Ui.Kit;

// The engine's scenes. The class of the same name in the foundation shows one screen after the other.
global using SceneManager = Harbinet.Engine.SceneManager;
