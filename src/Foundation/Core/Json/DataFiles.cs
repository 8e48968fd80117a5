namespace Harbinet.Foundation;

/// <summary>What lies in a folder of the game's data, to be read as a whole.</summary>
public static class DataFiles
{
    /// <summary>
    /// Without hidden ones. On sticks and in archives, a Mac puts a "._home.json" beside each "home.json", and that holds no JSON.
    /// </summary>
    public static IEnumerable<string> In(string folder, string pattern, SearchOption depth = SearchOption.TopDirectoryOnly) =>
        Directory.EnumerateFiles(folder, pattern, depth).Where(static path => !Path.GetFileName(path).StartsWith('.'));
}
