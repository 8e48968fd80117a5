namespace Zivazo;

/// <summary>Whether the chat is open at some moment of a deal, and what to tell the player when it isn't.</summary>
public class ChatChange
{
    public bool isEnabled;
    public string? disabledLocalizationKey;

    public bool IsEnabled => isEnabled;
    public string? DisabledLocalizationKey => disabledLocalizationKey;
}

/// <summary>The chat switch of one moment: of a phase by its name, or of a trick by its number.</summary>
public sealed class ChatState<T> : ChatChange
{
    public T value = default!;

    public T Value => value;
}
