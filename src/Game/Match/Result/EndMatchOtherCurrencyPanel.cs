using System.Collections;
using Harbinet.Economy;
using Harbinet.Restaurant;

namespace ZivazoV2;

/// <summary>What a victory brings to the running events: ingredients for the kitchens, and a donation to the club's horses.</summary>
public sealed class EndMatchOtherCurrencyPanel : Component
{
    const double panelShowDuration = 0.3;
    const double ingredientInterDelay = 0.15;
    const double ingredientPopDuration = 0.3;

    EndMatchPanelArgs _args = null!;
    Transform row = null!, multiplierTagIngredientSocket = null!;

    public static bool CheckPanelShow(EndMatchPanelArgs args) => ShowsCoupons(args) || ShowsIngredients(args) || HasCollectibles(args);

    public static Element Build(EndMatchPanelArgs args) => Area().Named("further-rewards").With<EndMatchOtherCurrencyPanel>(it =>
    {
        (it._args, it.Transform.LocalScale) = (args, new Vector3(1, 0, 1));
        it.Transform.Build(Well(
            Row(Theme.GroupGap).Inset(16).With<CurrencySource>(static source => source.type = CurrencyType.Ingredients)
                .Do(built => it.row = built.Transform),
            Point().At(Vector2.One, -34, -8).Do(built => it.multiplierTagIngredientSocket = built.Transform)));
    });

    /// <summary>The donation is known only when the server has answered.</summary>
    public void SetEndMatchParamsUpdate(EndMatchPanelArgsUpdate update) => _args.raceIngredient = update.raceIngredient;

    public Tween Fill()
    {
        FXController.Instance?.PlaySound(SoundId.openPopup);
        var show = new Sequence().Append(Transform.TweenScale(Vector3.One, panelShowDuration).SetEase(Ease.OutBack));
        var donates = _args.raceIngredient > 0 && ServiceLocator.RuzuraDeze is { IsInClub: true };
        if (ShowsIngredients(_args))
            FillIngredients(show, hasOthers: donates || ShowsCoupons(_args));
        if (donates)
            FillDonation(show);
        else if (WhyNoDonation() is { } key)
            Notice(key);
        foreach (var coupon in ShowsCoupons(_args) ? _args.couponFactory! : [])
            Pop(show, ServiceLocator.CouponsFactoryDataGetter.GetItemInventory(coupon.id)?.imageId ?? "icons/coupon-ingredients")
                .SetValue($"+{coupon.amount}");
        return show.SetTarget(this);
    }

    static bool IsOn(string feature) => ServiceLocator.FeatureBlockModel.IsFeatureEnabled(feature);

    static bool ShowsIngredients(EndMatchPanelArgs args) =>
        args.win && (args.ingredients is [_, ..] || args.table is { BringsIngredients: true })
        && args.matchType.MayShow(RewardKinds.Ingredients) && ServiceLocator.FoodPalaceManager.GetFloorCount() > 0 && IsOn("foodPalace");

    static bool ShowsCoupons(EndMatchPanelArgs args) =>
        args is { win: true, matchType: MatchType.COUPON_FACTORY, couponFactory.Length: > 0 } && IsOn("events");

    static bool HasCollectibles(EndMatchPanelArgs args) =>
        args is { win: true, collectibles: ICollection { Count: > 0 } }
        && args.matchType.MayShow(RewardKinds.Collectibles) && IsOn("superFun");

    void FillIngredients(Sequence show, bool hasOthers)
    {
        var ingredients = _args.ingredients ?? [];
        if (ingredients.Length == 0 && hasOthers)
            return;
        var stake = MultiplierFeatureBlocker.Shows(_args.tableMultiplier) ? _args.tableMultiplier : null;
        var boxes = Array.ConvertAll(ingredients, ingredient => Pop(show, IngredientIcon.Of(ingredient.id, 80)));
        foreach (var (box, ingredient) in boxes.Zip(ingredients))
            box.SetValue($"+{stake?.BaseOf(ingredient.amount) ?? ingredient.amount}");
        if (ServiceLocator.FoodPalaceManager.IsEndMatchStockFull(ingredients.Sum(ingredient => ingredient.amount)))
            Notice("end_match_stock_full");
        else if (ingredients.Length == 0)
            Notice("end_match_no_ingredients");
        if (ingredients.Length == 0)
            return;
        if (stake is not null)
        {
            show.AppendInterval(0.4).AppendCallback(() => MultiplierTagController.Put(multiplierTagIngredientSocket, stake))
                .AppendInterval(0.1);
            var begin = show.Duration;
            foreach (var (box, ingredient) in boxes.Zip(ingredients))
                show.Insert(begin, box.Count(stake.BaseOf(ingredient.amount), ingredient.amount, ingredientPopDuration));
        }

        show.AppendCallback(() => Array.ForEach(_args.ingredientFlights, ServiceLocator.CgaController.Enqueue));
    }

    void FillDonation(Sequence show)
    {
        var amount = _args.raceIngredient;
        var box = Pop(show, "icons/race-donation");
        box.SetValue("+0");
        show.Insert(show.Duration - ingredientPopDuration + ingredientInterDelay,
            box.Count(0, amount, 2 * ingredientPopDuration).SetEase(Ease.OutCirc));
        show.AppendCallback(() =>
            ServiceLocator.CgaController.AddDonationAnimation(ServiceLocator.RaceManager.KnownIngredient, amount, _args.tableMultiplier));
    }

    /// <summary>Told only to a player whose pass would have donated by itself.</summary>
    string? WhyNoDonation()
    {
        var (now, race) = (ServiceLocator.NowProvider.UtcNow, ServiceLocator.RaceManager);
        if (_args.table?.DivisionMaterial != DivisionMaterial.MonthlyPass
            || Services.Get<ISorvelUserdata>().GetDataValue<string>("ingredientsAutoDonationEndDate").ToDateTime() <= now)
            return null;
        if (ServiceLocator.RuzuraDeze is not { IsInClub: true })
            return "end_match_cant_donate_no_club";
        // Between two races everybody waits.
        if (race.CanDonateRace > now)
            return race.HasFedAnotherClub ? "end_match_cant_donate_club_changed" : null;
        return race.RaceEndDate < now || race.GetPreviousRace() is { CanRedeem: true } ? "end_match_cant_donate_no_redeem" : null;
    }

    CurrencyBox Pop(Sequence show, string icon) => Pop(show, Icon(icon, 80));

    CurrencyBox Pop(Sequence show, Element icon)
    {
        var box = CurrencyBox.Build(icon)(row);
        box.Transform.LocalScale = new Vector3(0, 0, 1);
        var pop = box.Transform.TweenScale(Vector3.One, ingredientPopDuration).SetEase(Ease.OutBack);
        show.Insert(show.Duration - ingredientPopDuration + ingredientInterDelay, pop);
        return box.GetComponent<CurrencyBox>()!;
    }

    /// <summary>There may be two, which share what the boxes leave.</summary>
    void Notice(string key) =>
        row.Build(Text(key.GetLocalization(), Theme.BodyText, Theme.Muted, wrap: true).Layout(0, 110, flexibleWidth: 1));
}
