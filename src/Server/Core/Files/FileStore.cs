namespace Harbinet.Server;

/// <summary>
/// Files that belong to accounts. They lie in a folder under ids of the server's own, and the database knows them before their first
/// byte and after their last, so that neither a kill nor an erased account leaves one behind.
/// </summary>
public sealed class FileStore : Feature
{
    const int InsufficientStorage = 507;
    const int DroppedAtOnce = 50;

    /// <summary>Makes place for a file that is about to come.</summary>
    /// <exception cref="CallFailed">There is no room for it.</exception>
    public string Begin(Caller owner, long size)
    {
        if (Server.Database.First<long>($"select total(size) from files") + size > (long)Server.Settings.uploadMegabytes << 20)
            throw new CallFailed("The server has no more room for files.", InsufficientStorage);
        Directory.CreateDirectory(Server.FilesFolder);
        var id = Guid.NewGuid().ToString("N");
        Server.Database.Execute($"insert into files values({id}, {owner.Id}, {size}, {Server.Now}, 0)");
        return id;
    }

    public string PathOf(string id) => Path.Combine(Server.FilesFolder, id);

    /// <summary>The file goes when the turn is over.</summary>
    public void Drop(string id)
    {
        if (Server.Database.Execute($"delete from files where id = {id}") == 0)
            return;
        Server.Database.Execute($"insert or ignore into dropped_files values({id})");
        Server.Deadlines.After(TimeSpan.FromSeconds(1), Clear);
    }

    /// <exception cref="CallFailed">The server has let go of the place meanwhile.</exception>
    internal void Complete(string id, long size)
    {
        if (Server.Database.Execute($"update files set is_whole = 1, size = {size} where id = {id} and is_whole = 0") == 0)
            throw new CallFailed("The server has been interrupted. Please send the file again.", CallFailure.Unavailable);
    }

    protected internal override void SetUp(Setup setup)
    {
        setup.Tables("files", """
            create table files(id text primary key, account text not null references accounts on delete cascade,
                size integer not null, at integer not null, is_whole integer not null);
            create index files_by_account on files(account);
            create index files_by_size on files(size);
            create table dropped_files(id text primary key) without rowid;
            """);
        setup.On<AccountErasing>(erasing =>
            DropAll(Server.Database.Query<string>($"select id from files where account = {erasing.Player.Id}")));
        setup.On<ServerStarted>(_ =>
        {
            // Not at once: a start follows a full disk, too, and must need no room.
            var start = Server.Now;
            Server.Deadlines.After(TimeSpan.FromSeconds(10), () =>
            {
                Clear();
                DropAll(Server.Database.Query<string>($"select id from files where is_whole = 0 and at <= {start}"));
            });
        });
    }

    void DropAll(List<string> ids) => ids.ForEach(Drop);

    // Only once it is certain that no row names them.
    void Clear()
    {
        var dropped = Server.Database.Query<string>($"select id from dropped_files limit {DroppedAtOnce}");
        try
        {
            foreach (var id in dropped)
            {
                if (File.Exists(PathOf(id)))
                    File.Delete(PathOf(id));
                Server.Database.Execute($"delete from dropped_files where id = {id}");
            }
        }
        catch (IOException)
        {
            // Windows keeps what is being sent to somebody.
            Server.Deadlines.After(TimeSpan.FromMinutes(1), Clear);
            return;
        }

        if (dropped.Count == DroppedAtOnce)
            Server.Deadlines.After(TimeSpan.FromMilliseconds(20), Clear);
    }
}
