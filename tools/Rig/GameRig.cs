using System.Numerics;
using System.Runtime.CompilerServices;
using Harbinet.App;
using Harbinet.DailyMissionsV2;
using Harbinet.Engine;
using Harbinet.Events;
using Harbinet.Robots;
using Harbinet.Server;
using Zivazo;

namespace Harbinet.Tools;

/// <summary>
/// The real game against the real server's core, in this process and without a window. Every frame turns the clock of both.
/// </summary>
public sealed class GameRig : HeadlessStage
{
    const double Frame = 1 / 30.0;

    const int LongestNote = 50_000;

    readonly string profile = Directory.CreateTempSubdirectory("zivazo-rig-").FullName;
    readonly (DeviceLanguage Language, Action<Uri> Browser, bool Echo) before = (Application.Language, Application.Browser, Log.Echo);
    readonly List<string> errors = [];
    double turnedUntil;
    bool isLaunched, hasChosenSettings;

    /// <summary>Returns when the first screen can be used.</summary>
    public GameRig(RigOptions? options = null)
    {
        options ??= new();
        Resize(options.Size.Width, options.Size.Height, options.Density);
        Server = new(options.Arrange, options.Seed, options.Now,
            () => [new RiggedPlayer(options) { IsGameStarting = () => isLaunched && !IsLoaded }],
            options.HasFile ? DatabaseFile.Open(Path.Combine(profile, DatabaseFile.Name)) : null);
        Line = Server.Connect();
        Chance.Seed(options.Seed);
        Application.UseProfile("rig", profile);
        Preferences.UseMemory();
        if (!options.MeetsOffers)
            Preferences.SetString(Store.OfferTool.Display.AssetBundleSpecialOfferAuthority.LastTimeShownKey, $"{Server.Now:O}");
        if (!options.MeetsEvents)
            KnowEvents();
        // A developer has dragged the bug reports' button out of the way.
        Preferences.SetFloat("MurvikButtonYPosPerc", 1);
        (Application.Language, Application.Browser, Log.Echo) = (Enum.Parse<DeviceLanguage>(options.Language), Opened.Add, false);
        Log.MessageReceived += Note;
        World.FrameEnded += TurnClock;
        try
        {
            if (options.Start)
                Launch();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public LocalServer Server { get; }

    /// <summary>The game's way to the server.</summary>
    public LocalLine Line { get; }

    /// <summary>The errors that game and server have logged.</summary>
    public IReadOnlyList<string> Errors => [.. errors, .. Server.Errors];

    /// <summary>All that the game has logged.</summary>
    public List<string> Logged { get; } = [];

    /// <summary>The web pages and mails that the game has opened.</summary>
    public List<Uri> Opened { get; } = [];

    /// <summary>The name of the panel or popup in front.</summary>
    public string Scene => SceneManager.ActiveScene.Name;

    /// <summary>Longer frames are cut into pieces of this length, for whoever listens: sounds begin with a frame.</summary>
    public double LongestFrame { get; set; } = double.PositiveInfinity;

    public string UserId => ServiceLocator.UserId ?? throw new InvalidOperationException("Nobody is signed in.");

    /// <summary>The first screen has taken the loading screen's place.</summary>
    public bool IsLoaded => ServiceLocator.HasInstance && ServiceLocator.NavigationSystem is NavigationSystem { IsScenePreloaded: true };

    /// <param name="wait">False returns before the first frame.</param>
    public void Launch(bool wait = true)
    {
        MainThread.Claim();
        (Time.DeviceClock, turnedUntil, isLaunched) = (Server.Clock, Time.RealtimeSinceStartup, true);
        GameStart.Run(Line);
        if (wait)
            WaitUntilLoaded();
    }

    /// <summary>Closes the game as its window would, and starts it again with the same profile.</summary>
    /// <param name="meanwhile">What happens while it is closed.</param>
    public void Relaunch(Action? meanwhile = null, bool wait = true)
    {
        World.Quit();
        Server.Pump();
        Kill();
        meanwhile?.Invoke();
        Launch(wait);
    }

    /// <summary>Ends the game without telling it, until the next <see cref="Launch"/>. What was under way on its line is lost.</summary>
    public void Kill()
    {
        Line.Cut();
        End();
        Server.Pump();
    }

    /// <summary>Restarts the running game, as a change of account does.</summary>
    public void Restart()
    {
        AppRestart.Now();
        WaitForRestart();
    }

    public override void Run(double seconds, double frame = 1 / 60.0)
    {
        // A test runner puts in a context of its own between a fixture and its test.
        MainThread.Claim();
        base.Run(seconds, Math.Min(frame, LongestFrame));
    }

    /// <summary>Until the game has started anew by itself, as it does after a change of account.</summary>
    public void WaitForRestart()
    {
        RunUntil(() => !IsLoaded);
        WaitUntilLoaded();
    }

    public void WaitUntilLoaded()
    {
        RunUntil(() => IsLoaded, 40);
        Settle();
    }

    /// <param name="within">Seconds of game time.</param>
    /// <param name="eachFrame">What the player does meanwhile.</param>
    /// <param name="wanted">What is waited for: the first argument as it stands in the code.</param>
    /// <exception cref="TimeoutException">It didn't come true. The message has the logged errors.</exception>
    public void RunUntil(
        Func<bool> done, double within = 60, Action? eachFrame = null, double frame = Frame,
        [CallerArgumentExpression(nameof(done))] string wanted = "")
    {
        for (var end = Time.RealtimeSinceStartup + within; !done(); Step(frame))
        {
            if (Time.RealtimeSinceStartup > end)
                throw new TimeoutException(
                    $"Still waiting after {within} s, on '{Scene}', for {wanted}\n{string.Join('\n', Errors.Take(5))}");
            eachFrame?.Invoke();
        }
    }

    /// <summary>Until that panel or popup is in front and can be used.</summary>
    public void WaitFor(string scene, double within = 60) =>
        RunUntil(() => Scene == scene && ServiceLocator.NavigationSystem.IsUserNavigationOpen, within, wanted: $"'{scene}'");

    /// <summary>Until no screen is coming or going.</summary>
    public void Settle() => RunUntil(static () => ServiceLocator.NavigationSystem.IsUserNavigationOpen);

    public void Open(string scene, ISceneContext? context = null)
    {
        MainThread.Claim();
        ServiceLocator.NavigationSystem.EnqueueNavigation(scene, context);
        Settle();
    }

    /// <summary>Presses Escape, once the screen lets the player leave.</summary>
    public void Back()
    {
        Settle();
        Press(Key.Escape);
        Settle();
    }

    public void Press(Key key)
    {
        Keyboard.Press(key);
        Step();
        Keyboard.Release(key);
        Step();
    }

    /// <summary>Clicks a button as soon as it can be pressed and whatever brings it in has come to rest.</summary>
    public void Tap(string button)
    {
        RunUntil(() => Shows(button), within: 15, wanted: $"'{button}'");
        // Two of its points, since it may grow in its place.
        var (place, framesAtRest, shownAt) = ((Vector2.Zero, Vector2.Zero), 0, Time.RealtimeSinceStartup);
        RunUntil(CanBePressed, within: 3, wanted: $"'{button}' to be ready for a click");
        Click(button);

        bool CanBePressed()
        {
            if (!Shows(button))
                return false;
            var (target, before) = (Find(button), place);
            place = (target.Transform.TransformPoint(Vector2.Zero), target.Transform.TransformPoint(Vector2.One));
            // What is to come in may set off a few frames late.
            framesAtRest = place == before ? framesAtRest + 1 : 0;
            // What lies over it for longer is named by the click.
            var isFree = CanClick(target) || Time.RealtimeSinceStartup > shownAt + 2;
            return framesAtRest >= 5 && isFree && target.GetComponent<Button>() is not { IsInteractable: false }
                && (!IsLoaded || ServiceLocator.NavigationSystem.IsUserNavigationOpen);
        }
    }

    /// <summary>Replaces what stands in the field.</summary>
    public void Type(string field, string text)
    {
        Click(field);
        Find(field).GetComponentInChildren<InputField>()!.Text = "";
        Keyboard.Type(text);
        Step();
    }

    /// <summary>Whether an object of that name is active.</summary>
    public bool Shows(string name) => SceneManager.FindObject(name) is not null && Find(name).ActiveInHierarchy;

    /// <summary>The date jumps ahead for both sides; game time moves by one frame.</summary>
    public void Skip(TimeSpan time)
    {
        Server.Advance(time);
        Step();
    }

    /// <summary>Minimises the window, or brings it back.</summary>
    public void Minimise(bool minimised = true)
    {
        World.Focus(!minimised);
        World.Pause(minimised);
        Step();
    }

    /// <summary>A turn of the server for the signed-in player; what it changes is pushed to the game.</summary>
    public T OnServer<T>(Func<Caller, T> turn) => Server.Run(core => turn(core.Player(UserId)));

    /// <inheritdoc cref="OnServer{T}"/>
    public void OnServer(Action<Caller> turn) => Server.Run(core => turn(core.Player(UserId)));

    /// <summary>
    /// The player gets things of every kind and turns away from a new device's settings, so that
    /// <see cref="Differences"/> sees what gets lost.
    /// </summary>
    public void SettleIn()
    {
        hasChosenSettings = true;
        ShownBelongings.ChooseSettings();
        OnServer(Belongings.Endow);
        Step();
    }

    /// <summary>
    /// What the game shows otherwise than the server's ledger and records have it, and each chosen setting that got lost.
    /// </summary>
    public string[] Differences() =>
        [.. OnServer(ShownBelongings.Now.DifferencesFrom), .. hasChosenSettings ? ShownBelongings.LostSettings() : []];

    public void Shot(string path) => SavePng(path);

    public void ForgetErrors()
    {
        errors.Clear();
        Server.Errors.Clear();
    }

    /// <summary>For long runs, in which the logs of both sides would pile up.</summary>
    public void ForgetLog()
    {
        ForgetErrors();
        Logged.Clear();
        Opened.Clear();
        Server.Log.Clear();
    }

    public override void Dispose()
    {
        World.FrameEnded -= TurnClock;
        End();
        Log.MessageReceived -= Note;
        Chance.Seed(null);
        (Application.Language, Application.Browser, Log.Echo) = before;
        Server.Dispose();
        Directory.Delete(profile, recursive: true);
    }

    /// <summary>A robot that signs in with this game's secret, as the same player on another device.</summary>
    public Robot NewTwin() => Server.NewRobot(secret: File.ReadAllText(Path.Combine(Application.PersistentDataPath, "device-secret")));

    void End()
    {
        isLaunched = false;
        World.Reset();
    }

    void TurnClock()
    {
        if (!isLaunched)
            return;
        BesideFrames.Finish();
        Server.Advance(TimeSpan.FromSeconds(Time.RealtimeSinceStartup - turnedUntil));
        turnedUntil = Time.RealtimeSinceStartup;
    }

    void Note(LogMessage message)
    {
        // A server may send millions of letters, again and again.
        var text = message.Text.Length > LongestNote ? message.Text[..LongestNote] : message.Text;
        lock (Logged)
        {
            Logged.Add(text);
            if (message.Level is LogLevel.Error or LogLevel.Exception)
                errors.Add(text);
        }
    }

    void KnowEvents()
    {
        (ZivazoEventType Type, string Entry)[] events =
        [
            (ZivazoEventType.Tournament, "tournament"), (ZivazoEventType.ClubWar, "war"), (ZivazoEventType.CouponFactory, "factory"),
            (ZivazoEventType.Adventure, "adventure"), (ZivazoEventType.Duels, "duels"), (ZivazoEventType.NewPlinko, "plinko"),
            (ZivazoEventType.HorseRaceSpecialIngredient, "hay"),
        ];
        foreach (var (type, entry) in events)
            SpecialEventInfoAuthority.Notice(type, Server.Run(core => core.Feature<Calendar>().At(entry).Start));

        MissionHints.MarkSeen();

        var fire = Server.Run(static core => core.Feature<Calendar>().At("fire"));
        var known = new ShortEventData
        {
            eventId = $"{ShortEventType.ShortEventCoins}",
            phases = [new Window(fire.Announced, fire.Start).ToPhase("Visibility")]
        };
        known.SetStartNoticed();
        known.SetEndNoticed();
    }
}
