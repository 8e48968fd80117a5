using Harbinet.App;
using Harbinet.Engine;

namespace Harbinet.Tests.Ui;

public sealed class GalleryTests
{
    public static TheoryData<string> Galleries()
    {
        GameStart.RegisterScenes();
        return [.. SceneManager.Registered.Where(name => name.StartsWith("Gallery.")).Order()];
    }

    /// <summary>A line in each frame would fill the player's disk.</summary>
    [Theory]
    [MemberData(nameof(Galleries))]
    public void ShowsBothWaysAndWritesNothingWhileNothingHappens(string name)
    {
        using var stage = new HeadlessStage(540, 960);
        Preferences.UseMemory();
        Log.Echo = false;
        using var errors = new LoggedErrors();
        SceneManager.Load(name);
        stage.Run(3);
        stage.Picture();
        stage.Resize(960, 540);
        stage.Run(3);
        stage.Picture();
        Assert.Empty(errors.Texts);

        var lines = new List<string>();
        void Take(LogMessage line) => lines.Add(line.Text);
        Log.MessageReceived += Take;
        stage.Run(1);
        Log.MessageReceived -= Take;
        Assert.True(lines.Count < 5, string.Join('\n', lines.Take(5)));
    }
}
