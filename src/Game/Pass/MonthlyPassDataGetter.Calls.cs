using Harbinet.Analytics;
using Harbinet.Analytics.Events;
using Harbinet.Avatars;
using Harbinet.Events;

namespace Zivazo;

// Every answer brings the whole pass with it.
public sealed partial class MonthlyPassDataGetter
{
    /// <summary>A track as analytics name it.</summary>
    public enum PrizeType { Free, Paid, Ultra }

    readonly Dictionary<PrizeType, Feature> typeToFeatureId = new()
    {
        [PrizeType.Free] = Feature.MonthlyPass_Free, [PrizeType.Paid] = Feature.MonthlyPass_Paid,
        [PrizeType.Ultra] = Feature.MonthlyPass_Ultra,
    };

    bool isResetting;

    /// <summary>Takes the credit of a video.</summary>
    public async Task UnblockChest() =>
        Data = (await Call<MonthlyPass_UnblockFreeChestDataInput, MonthlyPass_RedeemAllEventDataOutput>(new())).Data;

    public async Task<List<RewardAmount>> RedeemChest(int stepIndex, MonthlyPassChestType chest)
    {
        var prize = chest switch
        {
            MonthlyPassChestType.Free => PrizeType.Free,
            MonthlyPassChestType.Paid => PrizeType.Paid,
            MonthlyPassChestType.Extra => PrizeType.Ultra,
            _ => throw new ArgumentOutOfRangeException(nameof(chest), chest, "The pass has three tracks."),
        };
        var answer = await Call<MonthlyPass_RedeemPrizeEventDataInput, MonthlyPass_RedeemPrizeEventDataOutput>(
            new() { PrizeIndex = stepIndex, IsFreePass = prize == PrizeType.Free, IsExtraPass = prize == PrizeType.Ultra });
        Data = answer.Data;
        RefreshCollections(answer.Rewards).Forget();
        Report(prize, stepIndex, answer.TransactionDelta);
        return answer.Rewards;
    }

    public async Task<List<RewardAmount>> RedeemAll()
    {
        (PrizeType Type, MonthlyPassChestType Track)[] tracks =
        [
            (PrizeType.Free, MonthlyPassChestType.Free),
            (PrizeType.Paid, MonthlyPassChestType.Paid),
            (PrizeType.Ultra, MonthlyPassChestType.Extra)
        ];
        var open = (
            from track in tracks
            from step in steps
            where step.ChestIs(track.Track, MonthlyPassChestStatus.Open)
            select (track.Type, step.StepIndex)).ToArray();
        var answer = await Call<MonthlyPass_RedeemAllEventDataInput, MonthlyPass_RedeemAllEventDataOutput>(new());
        foreach (var (place, chest) in open.Index())
            Report(chest.Type, chest.StepIndex, place == 0 ? answer.TransactionDelta : null);
        Data = answer.Data;
        RefreshCollections(answer.Rewards).Forget();
        return answer.Rewards;
    }

    public void SetTutorialDone()
    {
        Data?.hasDoneTutorial = true;
        ServerEventHandler.GetEvent<MonthlyPass_SetTutorialDoneEventDataInput, MonthlyPass_SetTutorialDoneEventDataOutput>()
            .ShowBlackOverlay(false).Send(new());
    }

    public void SetMonthlyTableTutorialDone()
    {
        Data?.hasDoneMonthlyTableTutorial = true;
        ServerEventHandler
            .GetEvent<MonthlyPass_SetMonthlyTableTutorialDoneEventDataInput, MonthlyPass_SetMonthlyTableTutorialDoneEventDataOutput>()
            .ShowBlackOverlay(false).Send(new());
    }

    async Task<TOutput> Call<TInput, TOutput>(TInput input) where TInput : BaseDataInput where TOutput : BaseDataOutput
    {
        try
        {
            return await ServerEventHandler.CallEventAsync<TInput, TOutput>(input);
        }
        finally
        {
            InvokeCallback();
        }
    }

    /// <summary>The stars of a month that is over are taken away.</summary>
    async Task ResetMonthlyCoins()
    {
        if (isResetting)
            return;
        isResetting = true;
        try
        {
            var amount = ServiceLocator.RuzuraDeze?.MonthlyCoins ?? 0;
            var request = new MonthlyPass_ResetMonthlyCoins();
            var answer = await Services.Get<ISorvelClient>()
                .RpcAsync<MonthlyPass_SetTutorialDoneEventDataOutput>(request.EventName, request.Json);
            Data = answer.Data;
            ServiceLocator.Analytics.SendEvent(
                MetagameTransaction.GetWith("monthly_tokens", -amount, "reset", "monthlyPass"), answer.TransactionDelta);
        }
        finally
        {
            isResetting = false;
        }
    }

    /// <summary>The player model doesn't hear of a new emoji or avatar otherwise.</summary>
    static async Task RefreshCollections(List<RewardAmount> rewards)
    {
        if (rewards.Exists(static reward => reward.id.Contains("emoji", StringComparison.Ordinal)))
        {
            var loaded = new TaskCompletionSource();
            ServiceLocator.EmojiManager.GetEmojiCollection(loaded.SetResult, loaded.SetException);
            await loaded.Task;
        }

        if (rewards.Exists(static reward => reward.id.Contains("avatar", StringComparison.Ordinal))
            && ServiceLocator.RuzuraDeze is { } player)
            await AvatarAppLoadingOperation.LoadOwnedAvatars(player);
    }

    void Report(PrizeType prize, int stepIndex, TransactionCtx? transaction)
    {
        var (type, feature) = ($"monthlyPass_{prize.ToString().ToLowerInvariant()}", typeToFeatureId[prize]);
        ServiceLocator.Analytics.SendEvent(PrizeRedeem.GetWith($"{type}_{stepIndex}", type), feature, transaction);
        var step = steps.ElementAtOrDefault(stepIndex);
        var rewards = prize switch { PrizeType.Free => step?.FreeRewards, PrizeType.Paid => step?.PaidRewards, _ => step?.ExtraRewards };
        foreach (var avatar in (rewards ?? []).Where(static reward => reward.id.StartsWith("avatar.", StringComparison.Ordinal)))
            ServiceLocator.Analytics.SendEvent(VirtualgoodGet.GetWith(avatar.id, "avatar", 1), feature);
    }

    public sealed class MonthlyPass_SetTutorialDoneEventDataInput : BaseDataInput
    {
        public override string EventName => "MonthlyPass_SetTutorialDone";
    }

    public sealed class MonthlyPass_SetMonthlyTableTutorialDoneEventDataInput : BaseDataInput
    {
        public override string EventName => "MonthlyPass_SetMonthlyTableTutorialDone";
    }
}
