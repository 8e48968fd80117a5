using Harbinet.Engine;
using Harbinet.Protocol;
using Harbinet.Support.BugReport;
using Harbinet.Tools;
using Zivazo;

namespace Harbinet.Tests.Support;

public sealed class BugReportTests
{
    static readonly RigOptions AsDeveloper =
        new() { Player = static player => player.Server.ChangeSettings(settings => settings.developers.Add(player.Id)) };

    /// <summary>
    /// The first answer gets lost and the game is killed, then the second after it, and so on, until there is nothing left to send.
    /// </summary>
    [Theory]
    [InlineData(ReportPlatform.Asana)]
    [InlineData(ReportPlatform.Notion)]
    public void AReportArrivesOnceAndWholeThoughTheGameIsKilledAtEachStep(ReportPlatform platform)
    {
        using var rig = new GameRig(AsDeveloper);
        var (sent, lost, picture) = (0, 1, Path.Combine(Application.PersistentDataPath, "shot.png"));
        File.WriteAllText(picture, "a picture");
        rig.Line.Intercept = call =>
        {
            if (!BugAddress.Owns(call.Path) || ++sent != lost)
                return null;
            rig.Server.Core!.Serve(call, "", static _ => { });
            return WebReply.Failure(CallFailure.Unavailable, "The answer gets lost.");
        };
        Begin(platform);
        rig.Click("report a bug");
        rig.Run(0.3);
        rig.Type("title", "A <b>\"bug\"</b>");
        rig.Type("Steps to reproduce", "One & two");
        Tool.LogsToSend("ALL LOGS");
        Tool.Sink.AddAttachment(new()
        {
            fileName = "shot.png",
            type = AttachmentType.Image,
            attachmentType = "image/png",
            filePath = picture,
            file = File.ReadAllBytes(picture)
        });
        Tool.Sink.MurvikManager.SubmitReport();

        for (var most = 2; ; most++)
        {
            rig.RunUntil(() => sent >= lost || IsDone());
            if (IsDone())
                break;
            rig.Kill();
            lost = sent + most;
            rig.Launch(wait: false);
        }

        rig.Run(2);
        Assert.InRange(sent, 7, int.MaxValue);
        var listed = rig.Server.Command("bugs").Split('\n');
        Assert.Contains("A <b>\"bug\"</b>", Assert.Single(listed));
        Assert.Contains("(2 files)", listed[0]);
        var shown = rig.Server.Command("bug", listed[0].Trim().Split(' ')[0]);
        Assert.Contains("One & two", shown);
        Assert.Contains("The player's balances meanwhile", shown);
        Assert.Empty(Directory.GetFiles(Path.Combine(Application.PersistentDataPath, "bug-reports")));

        static bool IsDone() =>
            ServiceLocator.HasInstance && Services.GetIfRegistered<MurvikTool>()?.tool is { } tool && tool.Requester.GetNext() is null;
    }

    [Fact]
    public void OnlyADeveloperHasTheButton()
    {
        using var rig = new GameRig(AsDeveloper);
        for (var restart = 0; restart < 3; restart++)
            rig.Restart();
        Assert.Single(SceneManager.Scenes.SelectMany(scene => scene.Roots).SelectMany(root => root.GetComponentsInChildren<MurvikButton>())
            .Concat(SceneManager.FindComponent<MurvikButton>() is { } kept ? [kept] : []).Distinct());
        rig.Click("report a bug");
        rig.Run(0.3);
        Assert.True(rig.Shows("bug form"));
        rig.Server.Command("admin", rig.UserId, "off");
        rig.Restart();
        Assert.False(rig.Shows("report a bug"));
    }

    [Theory]
    [InlineData("14:27", "14:37", "2027-03-10 14:37", "2027-03-10 14:27", "2027-03-10 14:37")]
    [InlineData("23:55", "00:05", "2027-03-10 00:05", "2027-03-09 23:55", "2027-03-10 00:05")]
    [InlineData("23:40", "23:50", "2027-03-10 00:20", "2027-03-09 23:40", "2027-03-09 23:50")]
    public void TheLogsWindowMayCrossMidnight(string from, string to, string now, string expectedFrom, string expectedTo)
    {
        var window = MurvikManager.Window(from, to, DateTime.Parse(now));
        Assert.Equal((DateTime.Parse(expectedFrom), DateTime.Parse(expectedTo)), (window.From.ToLocalTime(), window.To.ToLocalTime()));
    }

    [Theory]
    [InlineData(1920, 1080, "16:9")]
    [InlineData(1080, 1920, "16:9")]
    [InlineData(2340, 1080, "13:6")]
    [InlineData(2400, 1080, "20:9")]
    [InlineData(2220, 1080, "18.5:9")]
    [InlineData(1280, 800, "8:5")]
    [InlineData(2560, 1080, "32:13.5")]
    [InlineData(2400, 1000, "Ultra-Wide 4K")]
    public void ScreensAreNamedByTheirShape(int width, int height, string ratio)
    {
        System.Globalization.CultureInfo.CurrentCulture = System.Globalization.CultureInfo.InvariantCulture;
        Assert.Equal(ratio, new ScreenRatioCalculator().GetScreenRatio(width, height));
    }

    static void Begin(ReportPlatform platform)
    {
        if (platform == ReportPlatform.Notion)
            Harbinet.Support.Gallery.SupportGallery.ReportAsPages();
    }

    static class Tool
    {
        public static IMurvikTool Sink => Services.Get<MurvikTool>().tool!;

        public static void LogsToSend(string choice) =>
            Sink.MurvikManager.logsToSendDropdown.Choose(Sink.MurvikManager.logsToSendDropdown.Options.ToList().IndexOf(choice));
    }
}
