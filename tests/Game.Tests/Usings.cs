global using Xunit;

// The engine has one world, one clock and one screen.
[assembly: CollectionBehavior(DisableTestParallelization = true)]
