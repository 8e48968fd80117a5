namespace Harbinet.Support;

public sealed class Faqs
{
    public FaqSection[] sections = [];

    public override string ToString() => $"{sections.Length} sections";
}

/// <summary>A group of questions and answers of the help desk. The texts of the configuration are keys.</summary>
[ConfigType("faqs")]
public sealed class FaqSection : ConfigObject
{
    public string name = "";
    public Faq[] items = [];

    /// <summary>A picture's key.</summary>
    public string icon = "";

    /// <summary>It ends with the way to the lessons.</summary>
    public bool hasTutorial;
}

public sealed class Faq
{
    public string q = "";
    public string a = "";

    /// <summary>A page that tells more.</summary>
    public string link = "";
}
