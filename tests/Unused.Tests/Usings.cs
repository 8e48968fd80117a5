global using Harbinet.Backend;
global using Xunit;
global using SceneManager = Harbinet.Engine.SceneManager;

// The engine has one world, one clock and one screen.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

// Run as the game's tests are.
[assembly: TestFramework("Harbinet.Tests.DealtTests", "Game.Tests")]
[assembly: TestCollectionOrderer("Harbinet.Tests.ByName", "Game.Tests")]
