using System.Reflection;
using Harbinet.App;
using Zivazo;

namespace Harbinet.Tests.App;

public sealed class LocatorTests
{
    /// <summary>Without its mark, what must be there from the start would never be made, and nobody would hear of it.</summary>
    [Fact]
    public void WhoeverAddsToTheLocatorIsMarkedAsSuch()
    {
        var forgotten = (
            from type in GameTypes.All
            where type is { IsAbstract: true, IsSealed: true } && !type.IsDefined(typeof(LocatorRegisterAttribute))
            from block in type.GetNestedTypes()
            from marker in block.GetNestedTypes()
            let extended = marker.GetMethod("<Extension>$", BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
            where extended?.GetParameters()[0].ParameterType == typeof(ServiceLocator)
            select $"{type.Name} extends the ServiceLocator: mark it as [LocatorRegister].").ToList();
        Assert.Empty(forgotten);
    }
}
