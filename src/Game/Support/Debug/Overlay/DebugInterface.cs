using System.Globalization;
using Harbinet.Zivazo.Core.Rules;
using ZivazoV2;

namespace Harbinet.Support;

/// <summary>Shows the frame rate and the server over every screen, and ends a match on the device as a developer likes.</summary>
public sealed class DebugInterface : Component
{
    const int Points = 750;
    const float Opacity = 0.65f;

    public TextLabel fpsText = null!;
    public TextLabel versionText = null!;
    public Image fpsBackground = null!;
    public Button winButton = null!, loseButton = null!, drawButton = null!;

    /// <summary>Seconds between two readings.</summary>
    public float frequency = 0.5f;

    public int nbDecimal = 1;

    /// <summary>Seconds for which the buttons rest after one was pressed.</summary>
    public int delayAfterForce = 10;

    static readonly Color Good = new(0, 1, 0, Opacity), Poor = new(1, 0, 0, Opacity), Bad = new(1, 235 / 255f, 4 / 255f, Opacity);

    float accum;
    int frames;
    double nextReading;
    double _lastForce = -11;

    public static DebugInterface? Instance =>
        ServiceLocator.HasInstance ? ServiceLocator.Existing<DebugInterface>(nameof(DebugInterface)).OrNull() : null;

    /// <summary>The line about the server, which can be hidden.</summary>
    public SceneObject Display => Transform.GetChild(0).SceneObject;

    public void SetMatchResult(bool isWon) => End(isWon ? MatchResult.Won : MatchResult.Lost);

    public void SetMatchResultDraw() => End(MatchResult.Draw);

    internal static Element Build() =>
        Area().Named("Debug overlay").Size(400, 150).At(new Vector2(0, 1), 210, -262).With<DebugInterface>(static it => it.Transform.Build(
            Area(
                Fill(Good).Do(built => it.fpsBackground = built.GetComponent<Image>()!),
                Text("", Theme.SmallestText, Theme.Ink).Top(36, 6).Out<TextLabel>(label => it.fpsText = label),
                Text("", Theme.SmallestText, Theme.Ink).Top(36, 40).Out<TextLabel>(label => it.versionText = label)
            ).Top(80),
            WideRow(6,
                Force("Win", () => it.SetMatchResult(true), button => it.winButton = button),
                Force("Lose", () => it.SetMatchResult(false), button => it.loseButton = button),
                Force("Draw", it.SetMatchResultDraw, button => it.drawButton = button)
            ).Bottom(60)));

    protected override void OnWakeUp()
    {
        if (!Developers.IsPreviewBuild)
            Destroy(SceneObject);
    }

    protected override void OnStart() => Display.SetActive(GamaSerinSettingsSelector.CurrentMode != GamaSerinSettingMode.Live);

    protected override void OnEnable()
    {
        versionText.Text = $"{GamaSerinSettingsSelector.CurrentMode} {Application.Version}";
        nextReading = Time.RealtimeSinceStartup + frequency;
    }

    protected override void OnUpdate()
    {
        accum += Time.Scale / MathF.Max(Time.UnscaledDeltaTime, 0.0001f);
        frames++;
        if (Time.RealtimeSinceStartup >= nextReading)
            Read();

        // A live match's result is the server's own.
        var isInMatch = Developers.IsOne && GameLoop.Instance.IsPresent();
        var isReady = isInMatch && !GameLoop.Instance!.IsLive && _lastForce < Time.Now - delayAfterForce;
        foreach (var button in (Button[])[winButton, loseButton, drawButton])
        {
            button.SceneObject.SetActive(isInMatch);
            button.Interactable = isReady;
        }
    }

    void End(MatchResult result)
    {
        _lastForce = Time.Now;
        if (GameLoop.Instance.OrNull() is not { } loop)
            return;
        loop.SetDebugResult(result);
        var (us, them) = (loop.GetMyTeamIndex(), loop.GetOtherTeamIndex());
        var points = new int[2];
        points[us] = result == MatchResult.Lost ? 0 : Points;
        points[them] = result == MatchResult.Won ? 0 : Points;
        loop.Visit(new EndMatch
        {
            scores = [new(points, [0, 0], [0, 0], [0, 0], [0, 0], [0, 0])],
            teamWinnerId = result switch { MatchResult.Won => us, MatchResult.Lost => them, _ => -1 },
        }, null);
    }

    static Element Force(string name, Action pressed, Action<Button> take) =>
        CreamButton(name, pressed, size: 22).Named($"force {name}").Out(take);

    void Read()
    {
        var rate = accum / frames;
        (accum, frames, nextReading) = (0, 0, Time.RealtimeSinceStartup + frequency);
        fpsText.Text = rate.ToString($"F{Math.Clamp(nbDecimal, 0, 10)}", CultureInfo.InvariantCulture) + " FPS";
        fpsBackground.Color = rate >= 30 ? Good : rate > 10 ? Poor : Bad;
    }
}

/// <summary>The start-up step that lays the overlay over the game, on any server but the live one.</summary>
public sealed class DebugOverlay : AppLoadingOperation
{
    const int AboveEverything = 30_000;

    public override void Run()
    {
        if (Developers.IsPreviewBuild)
        {
            var canvas = ScreenScene.BuildCanvas("Debug overlay", AboveEverything, DebugInterface.Build());
            canvas.GetComponent<Canvas>()!.SortingLayerName = SharedParts.TopLayer;
            canvas.AddComponent<GraphicRaycaster>();
            DontDestroyOnLoadManager.DontDestroyOnLoad(canvas);
            ServiceLocator.Keep(canvas.GetComponentInChildren<DebugInterface>(includeInactive: true), nameof(DebugInterface));
        }

        Completed = true;
    }
}
