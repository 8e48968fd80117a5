namespace Zivazo;

/// <summary>A phrase whose texts come with the configuration; the configuration's name is the phrase's.</summary>
[ConfigType("translations")]
public class SerializationTranslationsConfig : ConfigObject
{
    public ZivazoLanguageTranslation[] values = [];

    public string? TextIn(string language) => Array.Find(values, value => value.language == language)?.translation;
}

public sealed class ZivazoLanguageTranslation
{
    public string language = "";
    public string? translation;
}

/// <summary>The same inside a content pack, where no configuration's name tells the phrase.</summary>
public sealed class SerializationTranslationsBundleConfig : SerializationTranslationsConfig
{
    public string phraseName = "";

    public string PhraseName => phraseName;
}
