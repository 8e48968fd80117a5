using System.Globalization;

namespace Harbinet.Emoji;

/// <summary>All that the game knows about emoji: the catalogue, the pictures of their content pack, and the player's collection.</summary>
public sealed class EmojiManager : BaseBundleDownloader<EmojiConfig>
{
    readonly OrderedDictionary<string, Emoji> table = [];

    /// <summary>The latest position of each emoji that has moved since the start. Every upload repeats them all.</summary>
    readonly OrderedDictionary<string, int> pendingChanges = [];

    EmojiCollection? loaded;

    public override string BundleAssetName => "emoji_v0";

    public Serialization_EmojiConfig[] EmojiConfigs => ServiceLocator.MainConfig.emoji;

    /// <summary>The player's emoji; until the server has answered, those of a new player.</summary>
    public EmojiCollection EmojiCollection
    {
        get => loaded ?? EmojiCollection.Default(EmojiConfigs);
        set => loaded = value;
    }

    EmojiConfig Pictures => ConfigOrPackaged;

    /// <summary>The number in an id such as "fox_209"; 0 when there is none.</summary>
    public static int ConvertEmojiId(string id) =>
        int.TryParse(id.AsSpan(id.IndexOf('_') + 1), CultureInfo.InvariantCulture, out var number) ? number : 0;

    /// <param name="finallyCallback">Follows the success only.</param>
    public void GetEmojiCollection(Action? callback = null, Action<Exception>? errorCallback = null, Action? finallyCallback = null) =>
        Fetch(callback + finallyCallback, errorCallback ?? (static error => ExceptionHandler.HandleException(error))).Forget();

    /// <summary>What a failed upload has not brought to the server goes out again with the next.</summary>
    public void UpdateEmojiCollection() => ServerEventHandler.GetEvent<UpdateEmojiCollectionRequest, UpdateEmojiCollectionResponse>()
        .Then(answer =>
        {
            if (answer.Error is null)
                loaded = answer.collection ?? loaded;
        })
        .Send(new() { emojiCollection = [.. pendingChanges.Select(static change => new EmojiData(change.Key, change.Value))] });

    /// <summary>The two trade places. The collection follows with the answer to the next upload.</summary>
    public void SwapEmoji(string leavingId, int leavingPosition, string takingId, int takingPosition)
    {
        Move(leavingId, takingPosition);
        Move(takingId, leavingPosition);

        void Move(string id, int position)
        {
            pendingChanges[id] = position;
            table.GetValueOrDefault(id)?.position = position;
        }
    }

    /// <summary>Makes the records that screens show. Moves that the server doesn't know of yet are kept.</summary>
    public void CreateEmoji()
    {
        table.Clear();
        foreach (var config in EmojiConfigs)
        {
            var id = config.Id;
            var still = GetStaticEmojiTemplate(id) ?? Pictures.defaultStaticEmoji;
            var moving = Named(Pictures.emojiTemplates, id) ?? Pictures.defaultStaticEmoji;
            table.TryAdd(id, new(config._id, config.pack, CheckEmojiOwned(id), Pictures.emojiBackground, still, moving)
            {
                position = pendingChanges.GetValueOrDefault(id, GetEmojiPosition(id)),
            });
        }
    }

    public List<Emoji> GetActiveEmoji() => [.. InOrder().Where(static emoji => emoji.Active).Take(EmojiCollection.Slots)];

    /// <summary>The owned ones first, then the others as the catalogue lists them.</summary>
    public List<Emoji> GetNotActiveEmoji() => [.. InOrder().Where(static emoji => !emoji.Active)];

    public int CountNotActiveEmoji() => table.Values.Count(static emoji => !emoji.Active);

    public int CountOwnedEmoji() => EmojiCollection.emoji.Length;

    public int CountTotalEmoji() => EmojiConfigs.Length;

    /// <summary>The emoji that the player has chosen for matches.</summary>
    public List<string> GetActiveEmojiId() =>
        [.. EmojiCollection.emoji.Where(static entry => entry.Active).Select(static entry => entry.ID)];

    public bool CheckEmojiOwned(string id) => Find(id) is not null;

    public int GetEmojiPosition(string id) => Find(id)?.position ?? Emoji.NotOwned;

    public EmojiData GetEmojiData(string id) => Find(id) ?? throw new KeyNotFoundException($"The player doesn't own the emoji {id}.");

    public Emoji GetEmojiById(string id) => table.GetValueOrDefault(id) ?? throw new ArgumentException("Emoji not found", nameof(id));

    public EmojiTemplate? GetStaticEmojiTemplate(string id) => Named(Pictures.staticEmojiSprite, id);

    /// <summary>The first of the pack for an id that has none.</summary>
    public EmojiTemplate GetAnimatedEmojiTemplate(string id) =>
        Named(Pictures.emojiTemplates, id) ?? Pictures.emojiTemplates.FirstOrDefault(Pictures.defaultStaticEmoji);

    /// <summary>For the table, where an emoji travels as its number alone.</summary>
    public EmojiTemplate? GetAnimatedEmojiTemplate(int number) =>
        Array.Find(Pictures.emojiTemplates, template => template.name.Contains($"{number}"));

    public Serialization_EmojiConfig[]? GetBundledEmojis(string shortCode) => EmojiConfigs.FindByVGShortCode(shortCode);

    static EmojiTemplate? Named(EmojiTemplate[] templates, string id) => Array.Find(templates, template => template.name == id);

    EmojiData? Find(string id) => Array.Find(EmojiCollection.emoji, entry => entry.ID == id);

    IEnumerable<Emoji> InOrder() => table.Values.OrderBy(static emoji => emoji.position);

    async Task Fetch(Action? arrived, Action<Exception> failed)
    {
        GetEmojiResponse answer;
        try
        {
            answer = await Services.Get<ISorvelClient>().RpcAsync<GetEmojiRequest, GetEmojiResponse>(GetEmojiRequest.Call, new());
        }
        catch (Exception error)
        {
            failed(error);
            return;
        }

        if (answer.collection is null)
            return;
        loaded = answer.collection;
        arrived?.Invoke();
    }
}

/// <summary>The start-up step that fetches the player's emoji.</summary>
public sealed class EmojiManagerAppLoadingOp : AppLoadingOperation
{
    /// <summary>It doesn't complete after a failure, so the player must be told when it is overdue.</summary>
    public EmojiManagerAppLoadingOp() => useTimeoutSystem = true;

    public override void Run() => ServiceLocator.EmojiManager.GetEmojiCollection(
        errorCallback: error => RunAgain(error).Forget(), finallyCallback: () => Completed = true);
}
