using System.Globalization;
using System.Numerics;
using Harbinet.App;
using Harbinet.Engine;
using Harbinet.Tools;
using Harbinet.Ui.Gallery;

// Renders a scene to a PNG without a display. The steps run in the order in which they stand:
//   dotnet run --project tools/Render -- game --size 540x960 --density 2 --run 1 --click play --run 0.5 --out tables.png
// "game" starts the game itself against a server of its own, and goes on from its first screen; "loading" goes on from its first frame.
// A scene's name in their place shows it alone, which suits galleries. Without any it lists them.

const string usage = """
    usage: render SCENE|game|loading [SETTING ...] [STEP ...]
    settings: --size 1080x1920  --density 1  --language French; for the game also  --coins 5000  --player new  --seed 1
    steps:    --run SECONDS  --click NAME  --drag NAME:X,Y  --resize 1920x1080  --play SECONDS  --until NAME  --out FILE.png
              for the game also  --open SCENE  --wait SCENE  --back TIMES  --type NAME:TEXT  --server stop|start
    """;

GameStart.RegisterScenes();
UnusedScenes.Register();
if (args.Length == 0 || (args[0] is not ("game" or "loading") && !SceneManager.IsRegistered(args[0])))
{
    if (args.Length > 0)
        Console.Error.WriteLine($"No scene is called '{args[0]}'.");
    Console.WriteLine(usage);
    Console.WriteLine("scenes: " + string.Join(", ", SceneManager.Registered.Order(StringComparer.Ordinal)));
    return args.Length == 0 ? 0 : 2;
}

var (width, height, density) = (1080f, 1920f, 1f);
var options = new RigOptions { Start = false };
var steps = new List<(string Name, string Value)>();
for (var i = 1; i < args.Length; i += 2)
{
    if (i + 1 == args.Length || !args[i].StartsWith("--"))
    {
        Console.Error.WriteLine($"'{args[i]}' is no option with a value.\n{usage}");
        return 2;
    }

    switch (args[i])
    {
        case "--size":
            var sides = args[i + 1].Split('x');
            (width, height) = (Number(sides[0]), Number(sides[^1]));
            break;
        case "--density":
            density = Number(args[i + 1]);
            break;
        case "--language":
            options = options with { Language = args[i + 1] };
            break;
        case "--coins":
            options = options with { Coins = long.Parse(args[i + 1], CultureInfo.InvariantCulture) };
            break;
        case "--player":
            options = options with { IsNewPlayer = args[i + 1] == "new" };
            break;
        case "--seed":
            options = options with { Seed = (int)Number(args[i + 1]) };
            break;
        default:
            steps.Add((args[i], args[i + 1]));
            break;
    }
}

Preferences.UseMemory();
Application.Language = Enum.Parse<DeviceLanguage>(options.Language);
using var stage = args[0] is "game" or "loading" ? new GameRig(options) : new HeadlessStage();
stage.Resize((int)(width * density), (int)(height * density), density);
Log.Echo = true;
if (stage is GameRig started)
    started.Launch(wait: args[0] == "game");
else
    SceneManager.Load(args[0]);
stage.Step();
var saved = false;
TablePerson? person = null;
foreach (var (name, value) in steps)
{
    switch (name)
    {
        case "--run":
            stage.Run(Number(value));
            break;
        case "--click":
            stage.Click(value);
            break;
        case "--drag":
            // By so many real pixels, y up.
            var (target, way) = (value.Split(':')[0], value.Split(':')[^1].Split(','));
            stage.Drag(target, new Vector2(Number(way[0]), Number(way[^1])));
            break;
        case "--resize":
            stage.Resize((int)(Number(value.Split('x')[0]) * density), (int)(Number(value.Split('x')[^1]) * density), density);
            stage.Run(0.2);
            break;
        case "--open" when stage is GameRig rig:
            rig.Open(value);
            break;
        case "--wait" when stage is GameRig rig:
            rig.WaitFor(value);
            break;
        case "--back" when stage is GameRig rig:
            for (var times = Number(value); times > 0; times--)
                rig.Back();
            break;
        case "--type" when stage is GameRig rig:
            rig.Type(value.Split(':', 2)[0], value.Split(':', 2)[^1]);
            break;
        case "--server" when stage is GameRig rig:
            (value == "stop" ? (Action)rig.Server.Stop : rig.Server.Start)();
            break;
        case "--play":
            Play(Number(value));
            break;
        case "--until":
            Play(600, value);
            break;
        case "--out":
            Save(value);
            break;
        default:
            Console.Error.WriteLine($"'{name}' is no option.\n{usage}");
            return 2;
    }
}

if (!saved)
    Save(args[0] + ".png");
return 0;

static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

// Somebody plays at the card table, whatever it asks, until an object of that name shows up.
void Play(float seconds, string? until = null)
{
    person ??= new TablePerson(1);
    for (var end = Time.Now + seconds; Time.Now < end && (until is null || SceneManager.FindObject(until) is null);)
    {
        person.Act();
        stage.Step();
    }
}

void Save(string path)
{
    stage.SavePng(path);
    saved = true;
    Console.WriteLine(Path.GetFullPath(path));
    foreach (var label in SceneManager.Scenes.SelectMany(static scene => scene.Roots)
        .SelectMany(static root => root.GetComponentsInChildren<TextLabel>()))
        if (label.IsCut)
            Console.WriteLine($"  no room for \"{label.Text}\" in '{label.Transform.Parent?.Name}'");
}
