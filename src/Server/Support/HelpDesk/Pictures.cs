using System.Text.RegularExpressions;
using Harbinet.Support;

namespace Harbinet.Server.Support;

/// <summary>Pictures for the help desk. The server stores and serves them, and never unpacks one.</summary>
sealed partial class Pictures : Feature
{
    const int MostInADay = 10;

    /// <summary>Where the pictures of whoever runs the server lie.</summary>
    const string Answers = PictureStorage.Address + "answers/";

    /// <summary>The limit for one account, whose oldest pictures make room for new ones.</summary>
    const long MostBytes = 20 << 20;

    /// <summary>How long one may lie about that no message shows.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromDays(1);

    /// <summary>How long they are kept when their conversation is closed, and all of it is read.</summary>
    static readonly TimeSpan KeptWhenClosed = TimeSpan.FromDays(7);

    FileStore Files => Server.Feature<FileStore>();

    /// <summary>Takes an uploaded picture into a message.</summary>
    /// <returns>False unless the player has uploaded it.</returns>
    public bool Use(Caller player, string address) =>
        address.StartsWith(PictureStorage.Address, StringComparison.Ordinal) && Server.Database.Execute($"""
            update pictures set is_used = 1 where address = {address} and exists (select 1 from files where files.id = pictures.file and account = {player.Id})
            """) > 0;

    public void Forget(string address)
    {
        if (FileOf(address) is { } file)
            Files.Drop(file);
    }

    /// <summary>Where a picture lies on this machine.</summary>
    public string? PathOf(string address) => FileOf(address) is { } file ? Files.PathOf(file) : null;

    /// <summary>Stores a picture that whoever runs the server sends to a player.</summary>
    /// <exception cref="CallFailed">It is none, or too large.</exception>
    public string Add(Caller player, string path)
    {
        byte[] bytes;
        try
        {
            bytes = new FileInfo(path).Length <= PictureStorage.LargestFile
                ? File.ReadAllBytes(path)
                : throw new CallFailed($"A picture has at most {PictureStorage.LargestFile >> 20} MB.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new CallFailed($"The picture can't be read: {error.Message}");
        }

        var header = Check(bytes);
        var id = Files.Begin(player, bytes.Length);
        File.WriteAllBytes(Files.PathOf(id), bytes);
        Files.Complete(id, bytes.Length);
        var address = Answers + id;
        Server.Database.Execute($"insert into pictures values({address}, {id}, {header.ContentType}, 1)");
        return address;
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("pictures", """
            create table pictures(address text primary key, file text not null references files on delete cascade,
                type text not null, is_used integer not null) without rowid;
            create index pictures_by_file on pictures(file);
            create index unused_pictures on pictures(is_used) where is_used = 0;
            """);
        setup.File("PUT", PictureStorage.Address + "{bucket}/{*path}", Admit);
        setup.Web("GET", PictureStorage.Address + "{*path}", Serve);
        setup.Hourly(() =>
        {
            var (abandoned, old) = (Server.Now - Patience, Server.Now - KeptWhenClosed);
            foreach (var file in (string[])
            [
                .. Server.Database.Query<string>(
                    $"select files.id from pictures join files on files.id = pictures.file where is_used = 0 and at < {abandoned} limit 100"),
                .. Server.Database.Query<string>($"""
                    select files.id from help_tickets join files using(account) join pictures on pictures.file = files.id
                    where is_open = 0 and unread = 0 and at < {old} limit 100
                    """),
            ])
                Files.Drop(file);
        });
    }

    [GeneratedRegex(@"^/pelmora/([^/]+)/\d{8}/[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}\.jpg$", RegexOptions.CultureInvariant)]
    private static partial Regex ObjectPath { get; }

    static PictureHeader Check(ReadOnlySpan<byte> bytes) =>
        PictureHeader.Read(bytes) is not { } header ? throw new CallFailed("This is no PNG, JPEG or WebP picture.")
        : header.IsReasonable ? header
        : throw new CallFailed($"A picture has at most {PictureStorage.MostPixels / 1_000_000} million pixels.");

    FilePermit Admit(WebVisit visit, long length)
    {
        var (path, address) = ("/" + visit.Values["path"], visit.Call.Path);
        if (ObjectPath.Match(path) is not { Success: true } match
            || Server.Feature<UploadKeys>().SignerOf(match.Groups[1].Value, visit.Call, path) is not { } player)
            throw new CallFailed("The signature is wrong.", CallFailure.Forbidden);
        player.RefuseIfBannedFrom(BanType.HelpDeskMuted);
        if (length > PictureStorage.LargestFile)
            throw new CallFailed($"A picture has at most {PictureStorage.LargestFile >> 20} MB.", CallFailure.TooLarge);
        if (Server.Database.First<long>($"select 1 from pictures where address = {address}") == 1)
            throw new CallFailed("There is a picture at this address.", CallFailure.Forbidden);
        // Those on their way count, too, but neither what whoever runs the server has sent, nor a developer's reports.
        if (Server.Database.First<long>($"""
            select count(*) from files where account = {player.Id} and at > {player.Now.AddDays(-1)}
                and not exists (select 1 from pictures where file = files.id and substr(address, 1, {Answers.Length}) = {Answers})
                and not exists (select 1 from bug_files where file = files.id)
            """) >= MostInADay)
            throw new CallFailed($"At most {MostInADay} pictures a day.", CallFailure.TooMany);
        MakeRoom(player, length);
        var announced = visit.Call.Headers.GetValueOrDefault("x-amz-content-sha256");
        return new(Files.Begin(player, length), file =>
        {
            if (Convert.ToHexStringLower(file.Hash) != announced)
                throw new CallFailed("The bytes are not those that were signed.", CallFailure.Forbidden);
            var header = Check(file.Head);
            if (Server.Database.Execute($"insert or ignore into pictures values({address}, {file.Id}, {header.ContentType}, 0)") == 0)
                throw new CallFailed("There is a picture at this address.", CallFailure.Forbidden);
            return WebReply.Plain("");
        })
        { Largest = PictureStorage.LargestFile };
    }

    void MakeRoom(Caller player, long length)
    {
        var held = Server.Database.Query<(string File, long Size)>(
            $"select files.id, size from files join pictures on pictures.file = files.id where account = {player.Id} order by files.rowid desc");
        var room = MostBytes - length;
        foreach (var (file, size) in held)
            if ((room -= size) < 0)
                Files.Drop(file);
    }

    WebReply Serve(WebVisit visit) =>
        Server.Database.Query<(string File, string Type)>($"select file, type from pictures where address = {visit.Call.Path}")
            is [var (file, type)]
            ? new WebReply(200, []) { File = Files.PathOf(file) }.With("Content-Type", type).With("X-Content-Type-Options", "nosniff")
            : throw new CallFailed("There is no such picture.", CallFailure.NotFound);

    string? FileOf(string address) => Server.Database.First<string>($"select file from pictures where address = {address}");
}
