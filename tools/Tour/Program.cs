using Harbinet.Tools.Touring;

// Walks through the whole game as a player does, and saves a picture at every stop:
//   dotnet run --project tools/Tour -- --out /tmp/tour

const string usage = """
    usage: tour [--out FOLDER] [--sizes 720x1280,1280x720] [--languages English,French] [--legs Shopping,Profile] [--ways Plain] [--money yes]
    The sizes and languages above are the usual ones; try also 800x800, 540x1260 and 1680x720.
    Overnight sleeps at every second stop; --sleep first has it do so at the others.
    --money no walks on a server that sells nothing for money, as ./serve does unless told otherwise.
    """;

var settings = new Dictionary<string, string>
{
    ["--out"] = Path.Combine(Path.GetTempPath(), "zivazo-tour"),
    ["--sizes"] = "720x1280,1280x720",
    ["--languages"] = "English,French",
    ["--legs"] = "",
    ["--ways"] = nameof(Plain),
    ["--sleep"] = "second",
    ["--money"] = "yes",
};
foreach (var pair in args.Chunk(2))
{
    if (pair is not [var name, var value] || !settings.ContainsKey(name))
    {
        Console.WriteLine($"{usage}\nways: {string.Join(", ", Way.All.Select(static way => way.Name))}\nlegs: {string.Join(", ", Tour.Legs.Select(static leg => leg.Name))}");
        return args is ["--help"] ? 0 : 2;
    }

    settings[name] = value;
}

var legs = Chosen("--legs", Tour.Legs, static leg => leg.Name);
var ways = Chosen("--ways", Way.All, static way => way.Name);
if (legs is null || ways is null)
    return 2;

var faults = 0;
foreach (var way in ways.Select(way => way is Overnight ? new Overnight { SleepsFirst = settings["--sleep"] == "first" } : way))
{
    foreach (var size in settings["--sizes"].Split(','))
    {
        foreach (var language in settings["--languages"].Split(','))
        {
            var sides = Array.ConvertAll(size.Split('x'), int.Parse);
            var album = new Album(Path.Combine(settings["--out"], way is Plain ? $"{size}-{language}" : $"{size}-{language}-{way.Name}"));
            var tour = new Tour((sides[0], sides[^1]), language, album, way, settings["--money"] == "yes");
            foreach (var leg in legs)
                tour.Walk(leg);
            album.WriteSheets();
            Console.WriteLine($"{tour.Stops} stops in {album.Folder}");
            foreach (var fault in tour.Faults)
                Console.WriteLine($"  {fault}");
            if (legs.Count == Tour.Legs.Count)
                Console.WriteLine($"  scenes not reached: {string.Join(", ", tour.Unreached.DefaultIfEmpty("none"))}");
            faults += tour.Faults.Count;
        }
    }
}

return faults == 0 ? 0 : 1;

// All of them unless some are named; null for a name that nothing has.
IReadOnlyList<T>? Chosen<T>(string option, IReadOnlyList<T> all, Func<T, string> nameOf)
{
    var names = settings[option].Split(',', StringSplitOptions.RemoveEmptyEntries);
    if (names.Except(all.Select(nameOf)).FirstOrDefault() is { } unknown)
    {
        Console.Error.WriteLine($"{option} knows no '{unknown}'; --help lists them.");
        return null;
    }

    return names.Length == 0 ? all : [.. all.Where(it => names.Contains(nameOf(it)))];
}
