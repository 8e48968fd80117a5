using Harbinet.Tools.Touring;

// Walks through the whole game as a player does, and saves a picture at every stop:
//   dotnet run --project tools/Tour -- --out /tmp/tour

const string usage = """
    usage: tour [--out FOLDER] [--sizes 720x1280,1280x720] [--languages English,French] [--legs Store,Profile]
    The sizes and languages above are the usual ones; try also 800x800, 540x1260 and 1680x720.
    """;

var settings = new Dictionary<string, string>
{
    ["--out"] = Path.Combine(Path.GetTempPath(), "zivazo-tour"),
    ["--sizes"] = "720x1280,1280x720",
    ["--languages"] = "English,French",
    ["--legs"] = "",
};
foreach (var pair in args.Chunk(2))
{
    if (pair is not [var name, var value] || !settings.ContainsKey(name))
    {
        Console.WriteLine($"{usage}\nlegs: {string.Join(", ", Tour.Legs.Select(static leg => leg.Name))}");
        return args is ["--help"] ? 0 : 2;
    }

    settings[name] = value;
}

var chosen = settings["--legs"].Split(',', StringSplitOptions.RemoveEmptyEntries);
if (chosen.Except(Tour.Legs.Select(static leg => leg.Name)).FirstOrDefault() is { } unknown)
{
    Console.Error.WriteLine($"No leg is called '{unknown}'; --help lists them.");
    return 2;
}

var faults = 0;
foreach (var size in settings["--sizes"].Split(','))
{
    foreach (var language in settings["--languages"].Split(','))
    {
        var sides = Array.ConvertAll(size.Split('x'), int.Parse);
        var album = new Album(Path.Combine(settings["--out"], $"{size}-{language}"));
        var tour = new Tour((sides[0], sides[^1]), language, album);
        foreach (var leg in Tour.Legs.Where(leg => chosen.Length == 0 || chosen.Contains(leg.Name)))
            tour.Walk(leg);
        album.WriteSheets();
        Console.WriteLine($"{tour.Stops} stops in {album.Folder}");
        foreach (var fault in tour.Faults)
            Console.WriteLine($"  {fault}");
        if (chosen.Length == 0)
            Console.WriteLine($"  scenes not reached: {string.Join(", ", tour.Unreached.DefaultIfEmpty("none"))}");
        faults += tour.Faults.Count;
    }
}

return faults == 0 ? 0 : 1;
