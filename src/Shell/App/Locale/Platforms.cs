/*
 * Ties IPlatform to the class whose Value HBApplication.Platform reports. HBApplication creates
 * that class by reflection, so it needs a public constructor without parameters.
 */
using Harbinet.Foundation.TypeRegistry;
using Harbinet.FoundationEngine.Platforms;

// The platform that this build is made for.
[assembly: Register(typeof(IPlatform), typeof(StandalonePlatform))]

namespace Harbinet.FoundationEngine.Platforms;

public enum Platform
{
    Unknown = 0,
    Editor = 1,
    Standalone = 2,
    Android = 3,
    iOS = 4,
    Web = 5,
    WP = 6,
}

public interface IPlatform
{
    Platform Value { get; }
}

public sealed class StandalonePlatform : IPlatform
{
    public Platform Value => Platform.Standalone;
}
