using Harbinet.Collections;
using Harbinet.Server.Prizes;
using Harbinet.Server.Tables;
using Harbinet.Zivazo.Core.Rules;

namespace Harbinet.Server.Collections;

/// <summary>
/// Stickers, found by victories and in chests, fill albums: some in a row, others that are emptied again and again. A full album is worth
/// a prize, and so is every handful of stickers.
/// </summary>
sealed class Albums : Feature
{
    /// <summary>One that is drawn from the albums that the player can fill.</summary>
    public const string RandomSticker = "randomCollectible";

    const string Sticker = "collectibles.";

    AlbumsFile file = null!;

    Calendar Calendar => Server.Feature<Calendar>();

    protected internal override void SetUp(Setup setup)
    {
        file = Server.Catalogue.Read<AlbumsFile>(AlbumsFile.Name);
        foreach (var album in file.albums)
            setup.Config($"collection.{album.TypeName}", album.id, MetaOf(album));
        setup.Config("collectible", "default", new MetaCollectionGeneric
        {
            collectedForRedeem = file.gift.stickers,
            redeemCollectedDisabledHours = file.gift.everyHours,
            vgCollectedPrizeShortCode = file.gift.prize,
            firstDivisionCollectionId = file.InARow.First().id,
            lastDivisionCollectionId = file.InARow.Last().id,
            isActive = true,
        });
        setup.Check(Check);
        setup.Module(CollectibleCollectionsContainer.Module, player => IsOpenFor(player) ? StateOf(player) : null);
        setup.Reward(Sticker, Give, id => Find(id) is not null);
        setup.Reward(RandomSticker, GiveRandom, static id => id == RandomSticker);
        setup.On<ServerStarted>(_ => Array.ForEach(Array.FindAll(file.albums, static album => album.isTemporary), AnnounceDates));
        setup.On<Startup.AppOpened>(opened =>
        {
            var own = opened.Player.Record<OwnStickers>();
            own.nextGift = own.nextGift.JudgedAnew(Server.Now, TimeSpan.FromHours(file.gift.everyHours));
        });
        setup.On<UnlockPointsRisen>(risen =>
        {
            if (risen.Reaches(file.opensAt))
                Server.Feature<StickerNews>().TellAll(risen.Player);
        });
        setup.On<MatchEnded>(ended =>
        {
            if (ended.Result.result == MatchResult.Won && BringsStickers(ended.Table, ended.Match) && DrawCount() is > 0 and var count)
                ended.Player.Wallet.Grant([Amounts.Reward(RandomSticker, count)], ended.Match.Because);
        });
    }

    /// <summary>All albums as they stand now. Those whose time is over are empty.</summary>
    internal CollectibleCollectionsContainer StateOf(Caller player)
    {
        var own = player.Record<OwnStickers>();
        return new()
        {
            _id = CollectibleCollectionsContainer.Module,
            collections = [.. file.albums.Select(album => StateOf(player, album))],
            collectedCount = own.collected,
            nextRedeemCollectedDate = own.nextGift == default ? "" : Window.Write(own.nextGift),
        };
    }

    RunTimeCollection StateOf(Caller player, AlbumEntry album)
    {
        var pages = AlbumOf(player, album);
        var state = new RunTimeCollection
        {
            id = album.id,
            resetDate = album.calendar == "" ? "" : Window.Write(Calendar.At(album.calendar).Gone),
            redeemed = pages.redeemed,
            isActive = ActiveOf(player) == album,
            collectibles = [.. album.stickers.Where(pages.stickers.ContainsKey)
                .Select(id => new RunTimeCollectible { id = id, qty = pages.stickers[id] })],
        };
        if (album.isTemporary)
            (state.startDate, state.extractionEndDate, state.redeemableEndDate) = DatesOf(album);
        return state;
    }

    [Call("Collectibles_RedeemCollection")]
    Collectibles_RedeemCollectionEventDataOutput Redeem(Caller player, Collectibles_RedeemCollectionEventDataInput request)
    {
        var album = Array.Find(file.albums, album => album.id == request.CollectionId);
        if (album is null || !IsOpenFor(player) || !IsThere(album))
            throw new Refusal("unknownAlbum");
        var pages = AlbumOf(player, album);
        if (pages.redeemed)
            throw new Refusal("albumAlreadyRedeemed");
        if (!IsFull(album, pages))
            throw new Refusal("albumNotFull");
        if (album.type != CollectionType.Event)
            pages.redeemed = true;
        else
            Array.ForEach(album.stickers, id => pages.stickers[id]--);
        Server.Feature<StickerNews>().TellAll(player);
        return new() { Rewards = [.. player.GrantPrize(album.prize, because: $"album:{album.id}")] };
    }

    [Call("Collectibles_RedeemCollected")]
    Collectibles_RedeemCollectedEventDataOutput RedeemGift(Caller player, Collectibles_RedeemCollectedEventDataInput _)
    {
        var own = player.Record<OwnStickers>();
        if (own.collected < file.gift.stickers || Server.Now < own.nextGift)
            throw new Refusal("giftNotReady");
        own.collected -= file.gift.stickers;
        own.nextGift = Server.Now.AddHours(file.gift.everyHours);
        Server.Feature<StickerNews>().TellAll(player);
        return new() { Rewards = [.. player.GrantPrize(file.gift.prize, because: "stickerGift")] };
    }

    static bool IsFull(AlbumEntry album, OwnAlbum pages) =>
        Array.TrueForAll(album.stickers, id => pages.stickers.GetValueOrDefault(id) > 0);

    /// <summary>A match for a stake, or in a tournament. Duels and the matches of events bring prizes of their own.</summary>
    bool BringsStickers(TableConfig table, MatchEntry match) =>
        Server.Feature<Competition.Tournaments>().IsTable(table)
        || match.eventId == "" && !table.IsForDuels() && table.Costs.Any(static cost => cost.id == Goods.Coins && cost.amount > 0);

    bool IsOpenFor(Caller player) => UnlockPoints.Reaches(player, file.opensAt);

    bool IsThere(AlbumEntry album) => !album.isTemporary || Calendar.At(album.calendar).Visible.Holds(Server.Now);

    int DrawCount() => Server.Chance.Pick([.. file.perVictory.Index()], static entry => entry.Item).Index;

    (AlbumEntry Album, string Sticker)? Find(string id) =>
        id.Split('.') is [_, var type, var name, var sticker]
        && Array.Find(file.albums, album => album.id == name && album.TypeName == type) is { } album && album.stickers.Contains(sticker)
            ? (album, sticker)
            : null;

    /// <summary>The first of the albums in a row that isn't full; none when all are.</summary>
    AlbumEntry? ActiveOf(Caller player) => file.InARow.FirstOrDefault(album => !IsFull(album, AlbumOf(player, album)));

    /// <summary>The player's pages of the present edition. Those of a former one are emptied, and pay if they were full.</summary>
    OwnAlbum AlbumOf(Caller player, AlbumEntry album)
    {
        var albums = player.Record<OwnStickers>().albums;
        var edition = album.calendar == "" ? 0 : Calendar.At(album.calendar).Number;
        if (albums.TryGetValue(album.id, out var pages) && pages.edition >= edition)
            return pages;
        var fresh = albums[album.id] = new() { edition = edition };
        if (pages is { redeemed: false } && IsFull(album, pages))
            player.GrantPrize(album.prize, because: $"album:{album.id}");
        return fresh;
    }

    IEnumerable<RewardAmount> Give(Caller player, RewardAmount reward, string because)
    {
        var (album, sticker) = Find(reward.id)!.Value;
        for (var copy = 0; copy < reward.amount && IsOpenFor(player); copy++)
            yield return Give(player, album, sticker);
    }

    IEnumerable<RewardAmount> GiveRandom(Caller player, RewardAmount reward, string because)
    {
        for (var given = 0; given < reward.amount && IsOpenFor(player); given++)
        {
            AlbumEntry[] winnable =
                [.. file.albums.Where(album => album.type == CollectionType.Special ? IsThere(album) : album == ActiveOf(player))];
            if (winnable.Length == 0)
                yield break;
            AlbumEntry[] unfinished = [.. winnable.Where(album => !IsFull(album, AlbumOf(player, album)))];
            var chosen = OneOf(unfinished.Length > 0 ? unfinished : winnable);
            string[] missing = [.. chosen.stickers.Where(id => AlbumOf(player, chosen).stickers.GetValueOrDefault(id) == 0)];
            yield return Give(player, chosen, OneOf(missing.Length > 0 && Server.Chance.Next(2) == 0 ? missing : chosen.stickers));
        }
    }

    T OneOf<T>(T[] all) => all[Server.Chance.Next(all.Length)];

    RewardAmount Give(Caller player, AlbumEntry album, string sticker)
    {
        var pages = AlbumOf(player, album);
        pages.stickers[sticker] = pages.stickers.GetValueOrDefault(sticker) + 1;
        player.Record<OwnStickers>().collected++;
        Server.Feature<StickerNews>().Add(player, new(album.id, sticker));
        return Amounts.Reward($"{Sticker}{album.TypeName}.{album.id}.{sticker}", 1);
    }

    MetaCollection MetaOf(AlbumEntry album)
    {
        AlbumEntry[] row = [.. file.InARow];
        var place = Array.IndexOf(row, album);
        return new()
        {
            id = album.id,
            type = $"{album.type}",
            bookCollectibleId = album.cover,
            willUnlockCollectionId = place < 0 ? "" : row.ElementAtOrDefault(place + 1)?.id ?? "",
            isLockedByCollectionId = row.ElementAtOrDefault(place - 1)?.id ?? "",
            completedPrizeVgShortCode = album.prize,
            collectibles = album.stickers,
            isResettable = album.calendar != "" && !album.isTemporary,
            isTemporary = album.isTemporary,
        };
    }

    /// <summary>Games are told when a temporary album is there: now, or the next time.</summary>
    void AnnounceDates(AlbumEntry album)
    {
        var content = MetaOf(album);
        (content.startDate, content.extractionEndDate, content.redeemableEndDate) = DatesOf(album);
        Server.Feature<RemoteConfiguration>().Renew($"collection.{album.TypeName}.{album.id}", content);
        Server.Deadlines.At(Calendar.At(album.calendar).Gone, () => AnnounceDates(album));
    }

    (string Start, string End, string Gone) DatesOf(AlbumEntry album)
    {
        var edition = Calendar.At(album.calendar);
        return (Window.Write(edition.Start), Window.Write(edition.End), Window.Write(edition.Gone));
    }

    void Check()
    {
        if (file.perVictory.Length == 0 || file.gift.stickers < 1 || !Server.Feature<PrizeBook>().Has(file.gift.prize))
            throw Catalogue.Fault(
                AlbumsFile.Name, nameof(file.gift), "stickers need weights for a victory, and a gift with a number and a prize");
        foreach (var album in file.albums)
            if (file.ProblemOf(album, Server) is { } problem)
                throw Catalogue.Fault(AlbumsFile.Name, album.id, problem);
    }

    sealed class OwnStickers
    {
        public Dictionary<string, OwnAlbum> albums = [];

        /// <summary>Stickers since the last gift.</summary>
        public int collected;

        public DateTime nextGift;
    }

    sealed class OwnAlbum
    {
        /// <summary>The edition of its calendar entry in which its pages were begun.</summary>
        public int edition;

        public bool redeemed;

        /// <summary>The copies of each.</summary>
        public Dictionary<string, int> stickers = [];
    }
}
