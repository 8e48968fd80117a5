namespace Harbinet.App;

/// <summary>One argument of the localized text on the same object, for events and animations to write into.</summary>
public sealed class PhraseLocalizedArgBinding : Component
{
    public int index;

    public object? Arg
    {
        get => GetComponent<PhraseLocalizedTextArgs>()!.Args?.ElementAtOrDefault(index);
        set => GetComponent<PhraseLocalizedTextArgs>()!.SetArg(value, index);
    }
}
