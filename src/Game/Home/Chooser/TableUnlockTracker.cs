namespace Harbinet.Home;

/// <summary>The tables that the player has unlocked since the start and whose chains haven't been seen to break.</summary>
public sealed class TableUnlockTracker : IDisposable
{
    readonly HashSet<string> _tablesUnlockedThisSession = [];
    readonly GameTableCollection _tableCollection;
    readonly RuzuraDeze user;
    int _previousUnlockPoints;

    public TableUnlockTracker(GameTableCollection tableCollection, RuzuraDeze user)
    {
        (_tableCollection, this.user, _previousUnlockPoints) = (tableCollection, user, user.TableUnlockPoints);
        user.tableUnlockPointHasChanged += OnPointsChanged;
    }

    public void Dispose() => user.tableUnlockPointHasChanged -= OnPointsChanged;

    public bool WasUnlockedThisSession(GameTable? table) => table is not null && _tablesUnlockedThisSession.Contains(table.ShortCode);

    public void MarkUnlockAnimationShown(GameTable table) => _tablesUnlockedThisSession.Remove(table.ShortCode);

    public void ClearSession() => _tablesUnlockedThisSession.Clear();

    void OnPointsChanged()
    {
        var points = user.TableUnlockPoints;
        // The tables of both modes: each has its own card and chain.
        _tablesUnlockedThisSession.UnionWith(_tableCollection.GetChooseTableList(ServiceLocator.NowProvider.UtcNow)
            .Where(table => table.HasTypeFeature(TableTypeFeature.Material)
                && _previousUnlockPoints < table.MinUnlockPoints && table.MinUnlockPoints <= points)
            .Select(static table => table.ShortCode));
        _previousUnlockPoints = points;
    }
}
