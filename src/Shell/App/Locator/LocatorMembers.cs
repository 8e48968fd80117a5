using System.Reflection;

namespace Harbinet.App;

/// <summary>
/// The members of the <see cref="ServiceLocator"/>: its own, and those that the areas of the game add in extension blocks. Of
/// such a block the compiler makes a static method for each getter, and keeps the property as it was declared in a nested type.
/// </summary>
static class LocatorMembers
{
    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    const string Extended = "<Extension>$";

    public static IEnumerable<(PropertyInfo Declared, MethodInfo Getter)> All =>
        typeof(ServiceLocator).GetProperties(Static).Select(static member => (member, member.GetGetMethod(nonPublic: true)!)).Concat(
            from area in GameTypes.All
            where area is { IsAbstract: true, IsSealed: true, IsNested: false }
            from block in area.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic)
            where block.GetNestedTypes().Any(static marker => marker.GetMethod(Extended, Static)?.GetParameters()[0].ParameterType == typeof(ServiceLocator))
            from member in block.GetProperties(Static)
            select (member, area.GetMethod("get_" + member.Name, Static)!));
}
