using Harbinet.Engine;
using Harbinet.Foundation.Async;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Ui;

/// <summary>Every text of the card table, its panels and the table chooser, in every language and window.</summary>
public sealed class TextRoomTests : IDisposable
{
    static readonly (int Width, int Height)[] Windows = [(1080, 1920), (720, 1560), (1280, 800), (2048, 1536)];

    readonly HeadlessStage stage;

    public TextRoomTests()
    {
        Log.Echo = false;
        stage = new HeadlessStage();
        BareServices.Run();
        // Times take their letters once for the whole process; other tests expect the English ones.
        _ = TimeSpanExtension.DayLetter;
    }

    public void Dispose()
    {
        PhraseLocalization.CurrentLanguage = "English";
        stage.Dispose();
    }

    [Theory]
    [InlineData("English")]
    [InlineData("French")]
    public void EveryTextFindsRoom(string language)
    {
        PhraseLocalization.CurrentLanguage = language;
        var cut = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var scene in SceneManager.Registered.Where(static name => name.StartsWith("Gallery.")).ToArray())
        {
            SceneManager.Load(scene);
            stage.Run(1.8);
            foreach (var (width, height) in Windows)
            {
                stage.Resize(width, height);
                stage.Step();
                foreach (var label in SceneManager.Scenes.SelectMany(static open => open.Roots)
                    .SelectMany(static root => root.GetComponentsInChildren<TextLabel>()))
                    if (label.IsCut)
                        cut.Add($"{scene}, {width} x {height}: {label.Text}");
            }
        }

        Assert.Empty(cut);
    }
}
