namespace Zivazo;

/// <summary>Where the game is downloaded and rated.</summary>
public static class StoreURL
{
    /// <summary>Empty unless the server names a page: this edition is on no store.</summary>
    public static string Value => AppLinks.Current.downloadPage;
}
