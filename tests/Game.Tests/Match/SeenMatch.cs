using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Zivazo.Core.DataModel;
using Zivazo;
using ZivazoV2;

namespace Harbinet.Tests.Match;

/// <summary>A match at the real card table, played with the pointer alone.</summary>
sealed class SeenMatch : RecordedMatch
{
    static readonly (int Width, int Height)[] Windows = [(540, 960), (960, 540), (1080, 1920), (700, 700), (1280, 500), (400, 900)];

    readonly Random random;

    public SeenMatch(GameMode mode, int seed, int target = 301) : base(null)
    {
        random = new Random(seed);
        Screen.Resize(540, 960);
        GameStart.RegisterScenes();
        SceneManager.Load("UIGame");
        Person = new TablePerson(seed);
        Match = BareMatch.Begin(mode, target, seed);
    }

    public TablePerson Person { get; }

    /// <summary>How often the window changes its size, in changes for each second of the game.</summary>
    public double Restlessness { get; set; }

    /// <summary>The person touches nothing.</summary>
    public bool IsAway { get; set; }

    public bool IsOver => SceneManager.FindComponent<NewEndMatchPanelManager>() is { IsOpen: true };

    public int ObjectCount =>
        SceneManager.Scenes.Sum(scene => scene.Roots.Sum(root => root.GetComponentsInChildren<Transform>(includeInactive: true).Length));

    /// <summary>Another window is in front for a moment.</summary>
    static void LookElsewhere()
    {
        World.Focus(false);
        World.Focus(true);
    }

    protected override void Act()
    {
        if (IsAway)
            return;
        var clicks = Person.Clicks;
        Person.Act();
        if (random.NextDouble() < Person.Curiosity * 0.01)
            LookElsewhere();
        // In the middle of a click, something else would come to lie under the pointer.
        if (Person.Clicks != clicks || random.NextDouble() >= Restlessness * 0.1)
            return;
        var (width, height) = Windows[random.Next(Windows.Length)];
        Screen.Resize(width, height);
    }
}
