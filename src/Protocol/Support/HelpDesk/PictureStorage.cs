namespace Harbinet.Support;

/// <summary>
/// Where pictures for the help desk are stored. A request is signed for the storage's own name and sent to the game's server.
/// </summary>
public static class PictureStorage
{
    public const string GetKey = "HelpDesk_GetUploadKey";
    public const string Folder = "pelmora";
    public const string Region = "us-west-2";
    public const string Service = "s3";

    /// <summary>Part of what is signed, and no address.</summary>
    public const string Domain = "storage.zivazo";

    /// <summary>Followed by the bucket and the object's path.</summary>
    public const string Address = "/uploads/";

    public const int LargestFile = 5 << 20;
    public const int MostPixels = 16_000_000;
}

/// <summary>Lets one account store pictures for an hour.</summary>
public sealed class UploadKey
{
    public string accessKey = "";
    public string secret = "";
    public string bucket = "";
}
