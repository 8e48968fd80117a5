using System.Reflection;

namespace Harbinet.App;

/// <summary>On a class whose extension block adds the members of an area to the <see cref="ServiceLocator"/>.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class LocatorRegisterAttribute : Attribute;

/// <summary>
/// The members of the <see cref="ServiceLocator"/>: its own, and those that the areas of the game add. Of an extension block the
/// compiler makes a static method for each getter, and keeps the property as it was declared in a nested type.
/// </summary>
static class LocatorMembers
{
    const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>Found once: looking through all classes takes longer than anything that is done with them at a start.</summary>
    public static (PropertyInfo Declared, MethodInfo Getter)[] All { get; } =
    [
        .. typeof(ServiceLocator).GetProperties(Static).Select(static member => (member, member.GetGetMethod(nonPublic: true)!)),
        .. from area in GameTypes.All
           where area.IsDefined(typeof(LocatorRegisterAttribute))
           from block in area.GetNestedTypes(BindingFlags.Public | BindingFlags.NonPublic)
           from member in block.GetProperties(Static)
           select (member, area.GetMethod("get_" + member.Name, Static)!),
    ];
}
