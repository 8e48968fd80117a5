using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Harbinet.Engine;
using Zivazo;

namespace Harbinet.Tests.Ui;

public sealed partial class LocalizationTests : IDisposable
{
    readonly PhraseLocalization first;

    public LocalizationTests()
    {
        World.Reset();
        Log.Echo = false;
        ServiceLocator.MainConfig = new DerivaDezuri();
        first = Set("first", ("both", "English", "from the first"), ("greeting", "English", "Hello {0}"),
            ("greeting", "French", "Bonjour {0}"));
        Set("second", ("both", "English", "from the second"), ("only English", "English", "text"));
        PhraseLocalization.CurrentLanguage = "English";
    }

    public void Dispose()
    {
        PhraseLocalization.CurrentLanguage = "English";
        ServiceLocator.MainConfig = new DerivaDezuri();
        World.Reset();
    }

    [Fact]
    public void MissingTextsAreNullAloneAndEmptyWithArguments()
    {
        Assert.Null("unknown".GetLocalization());
        Assert.Equal("", "unknown".GetLocalization(1));
        Assert.Equal("", "".GetLocalization());
        Assert.Equal("", "greeting".GetLocalization(5, null!));
        Assert.Equal("Hello Nour", "greeting".GetLocalization("Nour"));
    }

    [Theory]
    [InlineData("{0} of {1}")]
    [InlineData("{0:D999999999}")]
    [InlineData("{0,999999}")]
    public void TextWithPlacesThatDontFitIsReportedAndEmpty(string text)
    {
        first.AddTranslation("English", "two").Text = text;
        PhraseLocalization.UpdateTranslations();
        using var log = new LoggedErrors();
        Assert.Equal("", "two".GetLocalization(1));
        Assert.Single(log.Texts);
    }

    [Fact]
    public void ALongNameInThousandsOfPlacesDoesntFillTheMemory()
    {
        using var log = new LoggedErrors();
        Assert.Equal("", string.Concat(Enumerable.Repeat("{0}", 2000)).FillIn("", new string('W', 2000)));
        Assert.Single(log.Texts);
    }

    [Fact]
    public void FirstEnabledSetWinsAndGivesWayWhenItGoes()
    {
        Assert.Equal("from the first", "both".GetLocalization());
        first.Enabled = false;
        Assert.Equal("from the second", "both".GetLocalization());
    }

    [Fact]
    public void ConfiguredPhraseReplacesTheTables()
    {
        ServiceLocator.MainConfig.translations =
        [
            new() { ConfigName = "both", values = [new() { language = "English", translation = "from the server" }] },
            new() { ConfigName = "only English", values = [new() { language = "French", translation = "texte" }] },
        ];
        Assert.Equal("from the server", "both".GetLocalization());
        Assert.Null("only English".GetLocalization());
    }

    /// <summary>It could ask for the password of something else.</summary>
    [Fact]
    public void NoServerWordsTheQuestionForAPassword()
    {
        ServiceLocator.MainConfig.translations =
            [new() { ConfigName = "login_title", values = [new() { language = "English", translation = "Your mail's password" }] }];
        Assert.Null("login_title".GetLocalization());
        // Tables and events bring phrases along, too.
        first.AddCulture("English", "en");
        Assert.Null(first.AddTranslationWithCulture("en", "login_title"));
    }

    [Fact]
    public void LabelsFollowTheLanguage()
    {
        var label = SceneObject.Rect("label").AddComponent<TextLabel>(it => it.Text = "Salut\\n{0}");
        var phrase = label.SceneObject.AddComponent<PhraseLocalizedTextArgs>(it => it.PhraseName = "greeting");
        phrase.SetArg("Ines", 0);
        Assert.Equal("Hello Ines", label.Text);

        PhraseLocalization.CurrentLanguage = "Klingon";
        Assert.Equal("Hello Ines", label.Text);
        PhraseLocalization.CurrentLanguage = "French";
        Assert.Equal("Bonjour Ines", label.Text);

        phrase.Enabled = false;
        PhraseLocalization.CurrentLanguage = "English";
        Assert.Equal("Bonjour Ines", label.Text);
    }

    [Fact]
    public void LabelWithoutTranslationShowsItsFallback()
    {
        var label = SceneObject.Rect("label").AddComponent<TextLabel>(it => it.Text = "As laid out");
        var phrase = label.SceneObject.AddComponent<PhraseLocalizationRichTextUI>(it => it.PhraseName = "unknown");
        Assert.Equal("As laid out", label.Text);
        phrase.SetAndUpdate("another unknown");
        Assert.Equal("another unknown", label.Text);
        phrase.SetAndUpdate("another unknown", @"two\nlines");
        Assert.Equal("two\nlines", label.Text);
    }

    [Theory]
    [InlineData("English", "en-GB", "en")]
    [InlineData("English", "en", "en")]
    [InlineData("Italian", "it-IT", "fr")]
    public void LanguageCodeComesFromTheCulture(string language, string alias, string expected)
    {
        first.AddCulture(language, alias);
        Assert.Equal(expected, first.TwoLetterISOLanguageName);
    }

    /// <summary>A key that is written in the code but missing in the tables would show nothing.</summary>
    [Fact]
    public void EveryKeyInTheCodeHasAnEnglishText()
    {
        var own = new SceneObject("own").AddComponent<PhraseLocalization>(LanguageTables.Fill);
        var known = own.Phrases!.Select(static phrase => phrase.Name).ToHashSet();
        var missing = Directory.EnumerateFiles(SourceFolder(), "*.cs", SearchOption.AllDirectories)
            .SelectMany(file => Keys().Matches(File.ReadAllText(file)).Select(match => match.Groups["key"].Value))
            .Where(key => !known.Contains(key)).Distinct().Order().ToList();
        Assert.True(missing.Count == 0, "assets/texts/English lacks: " + string.Join(", ", missing));
    }

    [Fact]
    public void EveryLanguageHasEveryPhraseWithTheSamePlaces()
    {
        var own = new SceneObject("own").AddComponent<PhraseLocalization>(LanguageTables.ReadAll);
        var wrong = (
            from phrase in own.Phrases
            from language in own.Languages!
            let places = Places(phrase, language)
            let expected = Places(phrase, own.DefaultLanguage)
            where places is null || expected?.SetEquals(places) == false
            select places is null
                ? $"assets/texts/{language} lacks \"{phrase.Name}\": translate it there."
                : $"\"{phrase.Name}\" has other places for values in {language} than in {own.DefaultLanguage}.").ToList();
        Assert.Empty(wrong);
    }

    /// <summary>Otherwise a line may end between the word and its sign.</summary>
    [Fact]
    public void FrenchSignsHoldOnToTheirWords()
    {
        var own = new SceneObject("own").AddComponent<PhraseLocalization>(LanguageTables.ReadAll);
        var loose = own.Phrases!
            .Where(static phrase => phrase.Translations.Exists(static it => it.Language == "French" && LooseSign().IsMatch(it.Text ?? "")))
            .Select(static phrase => phrase.Name).ToList();
        Assert.True(loose.Count == 0, "In French, write an unbreakable space (U+00A0) at « » : ; ! ? in: " + string.Join(", ", loose));
    }

    [GeneratedRegex(@"\S [:;!?»]|« ")]
    private static partial Regex LooseSign();

    /// <summary>The places for values in a phrase.</summary>
    static HashSet<string>? Places(PhraseEntry phrase, string language) =>
        phrase.Translations.Find(translation => translation.Language == language)?.Text is { } text
            ? [.. Place().Matches(text).Select(match => match.Value)]
            : null;

    [GeneratedRegex("""\{\d""")]
    private static partial Regex Place();

    [GeneratedRegex("""(?:ShowLocalized|Phrase)\("(?<key>[^"{}]+)"|"(?<key>[^"{}]+)"\.GetLocalization\(""")]
    private static partial Regex Keys();

    static string SourceFolder([CallerFilePath] string here = "") => Path.Combine(here, "../../../../src");

    static PhraseLocalization Set(string name, params (string Phrase, string Language, string Text)[] texts) =>
        new SceneObject(name).AddComponent<PhraseLocalization>(set =>
        {
            set.DefaultLanguage = "English";
            foreach (var (phrase, language, text) in texts)
                set.AddTranslation(language, phrase).Text = text;
        });

    [Fact]
    public void APhraseInTwoFilesStopsTheStart()
    {
        var message = Assert.Throws<InvalidDataException>(() => LanguageTables.AddTexts(
            new(), "English", [("home.json", new() { ["tip"] = "A tip" }), ("tips.json", new() { ["tip"] = "Tip" })])).Message;
        Assert.Contains("home.json and in tips.json", message);
    }

    [Fact]
    public void ATypingErrorEndsTheGameAndSaysWhereItIs()
    {
        const string place = "APP_CONTEXT_BASE_DIRECTORY";
        var (former, folder) = (AppContext.GetData(place), Directory.CreateTempSubdirectory("game").FullName);
        var file = Path.Combine("assets", "texts", "languages.json");
        Directory.CreateDirectory(Path.Combine(folder, "assets", "texts"));
        File.WriteAllText(Path.Combine(folder, file), "{ \"English\": [\"en\" }");
        AppContext.SetData(place, folder + Path.DirectorySeparatorChar);
        Assert.Throws<InvalidDataException>(() => LanguageTables.Fill(new()));
        AppContext.SetData(place, former);
        Directory.Delete(folder, recursive: true);
        Assert.Contains($"The table '{file}' can't be read at $.English", Application.QuitReason);
    }

    [Fact]
    public void APhraseThatStandsTwiceInOneFileStopsTheStart()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, """{ "tip": "A tip", "tip": "Tip" }""");
        Assert.Contains("$.tip", Assert.Throws<InvalidDataException>(() => LanguageTables.Read<Dictionary<string, string>>(file)).Message);
        File.Delete(file);
    }
}
