namespace Zivazo;

/// <summary>A phrase in all the languages that have it.</summary>
public sealed class PhraseEntry
{
    public string Name = "";
    public List<PhraseTranslation> Translations = [];
}

/// <summary>A phrase in one language: its text, and for phrases that aren't text an object.</summary>
public sealed class PhraseTranslation
{
    public string Language = "";
    public string? Text;
    public EngineObject? Object;
}

/// <summary>A culture ("fr-FR") in which a language is spoken.</summary>
public sealed class PhraseCulture
{
    public string Language = "";
    public string? Alias;
}
