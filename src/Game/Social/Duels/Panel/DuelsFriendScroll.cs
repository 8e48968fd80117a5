namespace Harbinet.Social;

/// <summary>The players who can be asked: those who are free first.</summary>
public sealed class DuelsFriendScroll : Component, IRecyclingListDelegate
{
    const float CellSize = 130;

    public RecyclingList recycleScroller = null!;
    public Element friendCellView = DuelsFriendCellView.Build();
    public DuelsTableInfoController duelsTableInfoController = null!;

    /// <summary>Says how many are free.</summary>
    public TextLabel readyCount = null!;

    /// <summary>Loads the players anew.</summary>
    public Action renew = static () => { };

    List<RuzuraDeze> orderedFriends = [];
    readonly List<OnlineStatus> shown = [];

    public static OnlineStatus StatusOf(RuzuraDeze friend) =>
        ServiceLocator.UserManager?.UserStatusDictionary.GetValueOrDefault(friend.UserId)?.Status ?? OnlineStatus.Offline;

    public void InitScroll(List<RuzuraDeze> friends)
    {
        orderedFriends = friends;
        Order();
    }

    public int GetCellCount(RecyclingList list) => orderedFriends.Count;

    public float GetCellSize(RecyclingList list, int dataIndex) => CellSize;

    public RecyclingCell GetCell(RecyclingList list, int dataIndex, int cellIndex)
    {
        var cell = list.GetCell<DuelsFriendCellView>(friendCellView);
        cell.SetupData(orderedFriends[dataIndex], duelsTableInfoController);
        return cell;
    }

    /// <summary>Cells come and go, so it is the list that watches whether anybody's presence has changed.</summary>
    protected override void OnUpdate()
    {
        for (var i = 0; i < shown.Count; i++)
            if (shown[i] != StatusOf(orderedFriends[i]))
            {
                // A line that comes back tells all changes at once.
                var changed = orderedFriends.Where((friend, place) => shown[place] != StatusOf(friend)).ToArray();
                Order();
                // The match that is over may have brought them to the duels.
                if (changed.Any(static friend =>
                    StatusOf(friend) == OnlineStatus.Ready && !DuelsTables.AreOpenAt(friend.TableUnlockPoints)))
                    renew();
                return;
            }
    }

    void Order()
    {
        var recent = ServiceLocator.DuelsDataGetter.Data?.RecentFriends ?? [];
        orderedFriends =
        [
            .. orderedFriends.OrderBy(StatusOf)
                .ThenBy(friend => recent.Contains(friend.UserId) ? friend.UserId : null, StringComparer.Ordinal)
                .ThenBy(static friend => friend.Username, StringComparer.CurrentCulture),
        ];
        Log.Info($"Ordered friends {orderedFriends.Count}");
        shown.Clear();
        shown.AddRange(orderedFriends.Select(StatusOf));
        readyCount.Text = "duel_ready_count".GetLocalization(orderedFriends.Count(static friend =>
            StatusOf(friend) == OnlineStatus.Ready && DuelsTables.AreOpenAt(friend.TableUnlockPoints)));
        recycleScroller.Delegate = this;
    }
}
