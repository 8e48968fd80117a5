namespace Harbinet.Engine;

/// <summary>The project's ordered list of sorting layers: a later one lies in front of an earlier one.</summary>
public static class SortingLayer
{
    public const string Default = "Default";

    static string[] names = [Default];

    /// <summary>Back to front. The game sets its own list once, at start-up.</summary>
    public static IReadOnlyList<string> Names
    {
        get => names;
        set
        {
            names = [.. value];
            World.OrderChanged();
        }
    }

    /// <summary>The layer's place in the list, which is also its id; an unknown name counts as the default layer.</summary>
    public static int IndexOf(string name)
    {
        var index = Array.IndexOf(names, name);
        return index >= 0 ? index : Math.Max(0, Array.IndexOf(names, Default));
    }

    public static string NameOf(int index) => index >= 0 && index < names.Length ? names[index] : Default;
}
