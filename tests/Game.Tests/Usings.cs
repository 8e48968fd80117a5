global using Harbinet.Backend;
global using Xunit;
global using MatchType = Zivazo.MatchType;
global using SceneManager = Harbinet.Engine.SceneManager;

// The engine has one world, one clock and one screen.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
