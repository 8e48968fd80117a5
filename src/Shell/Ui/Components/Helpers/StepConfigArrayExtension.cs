namespace Zivazo;

public static class StepConfigArrayExtension
{
    /// <summary>The first one of exactly that name.</summary>
    public static T? GetByID<T>(this T[] elements, string stepID) where T : ConfigObject
    {
        foreach (var element in elements)
            if (element.ConfigName == stepID)
                return element;
        return null;
    }
}
