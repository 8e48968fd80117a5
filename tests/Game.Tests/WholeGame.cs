using System.Runtime.CompilerServices;
using Harbinet.App;

namespace Harbinet.Tests;

/// <summary>A test of the shell alone has the game in it too, in whatever order the tests run.</summary>
static class WholeGame
{
    [ModuleInitializer]
    internal static void Load() => RuntimeHelpers.RunModuleConstructor(typeof(GameStart).Module.ModuleHandle);
}
