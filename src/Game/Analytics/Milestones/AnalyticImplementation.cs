/*
 * Gives each milestone a default event name and parameter list and passes both to the abstract
 * Send, where an adapter hands them to its service. An adapter varies this by overriding a whole
 * milestone, or just one of the building blocks FlowSet, StartSet and Revenue that the shared
 * methods call. The constructor registers the adapter with the wrapper it is given, which then
 * calls these methods for each milestone. By default, a null table, product or currency array
 * means that nothing is sent.
 */
using Harbinet.Economy;
using static Harbinet.Analytics.AnalyticsStrings;
using Parameter = (string Name, object? Value);

namespace Harbinet.Analytics;

/// <summary>
/// Turns milestones into one outside service's events. This is what most of the services call them; an adapter overrides where
/// its own differs.
/// </summary>
public abstract class AnalyticImplementation : IAnalyticsWrapper
{
    readonly IAnalyticsWrapper? wrapper;

    /// <summary>
    /// Registration happens here, before the body of a derived constructor has run. A wrapper must
    /// therefore only store the adapter at this point and not send it a milestone yet. With a null
    /// wrapper the adapter stays unregistered and works only for those who call it directly.
    /// </summary>
    protected AnalyticImplementation(IAnalyticsWrapper? wrapper) => (this.wrapper = wrapper)?.RegisterImplementation(this);

    /// <summary>
    /// An adapter keeps no list of its own: it passes the newcomer on to its wrapper, or drops it
    /// if there is none.
    /// </summary>
    public void RegisterImplementation(AnalyticImplementation imp) => wrapper?.RegisterImplementation(imp);

    public void TutorialStarted() => Send(TUTORIAL_BEGIN);
    public virtual void TutorialCompleted() => Send(TUTORIAL_COMPLETE);
    public void TutorialSkipped() => Send(TUTORIAL_SKIPPED);
    public void AccessFlowStarted(int flow) => Send(ACCESS_FLOW_STARTED, FlowSet(flow));
    public void AccessFlowCompleted(int flow) => Send(ACCESS_FLOW_COMPLETED, FlowSet(flow));
    public void FakeMatch1Started() => Send(FAKE_MATCH_1_STARTED);
    public void FakeMatch1Completed() => Send(FAKE_MATCH_1_COMPLETED);
    public void FakeMatch2Started() => Send(FAKE_MATCH_2_STARTED);
    public void FakeMatch2Completed() => Send(FAKE_MATCH_2_COMPLETED);
    public virtual void TicketChanged(int league, int delta, string reason) =>
        Send(TICKETS_CHANGED, (DELTA, delta), (LEAGUE, league), (REASON, reason));
    public virtual void SpinChanged(int league, int delta, int cost, string reason) =>
        Send(SPINS_CHANGED, (DELTA, delta), (LEAGUE, league), (COST, cost), (REASON, reason));
    public virtual void NavigatedTo(string destination) => Send(VIEW_ITEM, (ITEM_ID, destination));
    /// <summary>
    /// The number goes into the event name, not into a parameter.
    /// </summary>
    public virtual void StartMatchNumber(long number) => Send(GetEventMatchNumberId(number));
    public void DivisionUp(int newDivision) => Send(HB_LEAGUE_PROMOTION, (HB_NEW_LEAGUE, newDivision));
    public void DivisionDown(int newDivision) => Send(HB_LEAGUE_DEMOTION, (HB_NEW_LEAGUE, newDivision));
    public virtual void UnlockedAchievement(string description) => Send(UNLOCK_ACHIEVEMENT, (HB_DESCRIPTION, description));
    public virtual void AchievedLevel(int newDivision) => Send(LEVEL_UP, (LEVEL, newDivision));
    public virtual void TrophyGained(string type, string id) => Send(HB_TROPHY_GAINED, (CONTENT_TYPE, type), (HB_DESCRIPTION, id));
    public virtual void Invite() => Send(INVITE);
    public void ClubJoin(string id, int league) => Send(HB_JOIN_GROUP, (HB_GROUP_LEVEL, league));
    public void ClubCreate(string id, int league, string name, string description, string type) => Send(HB_CREATE_GROUP);
    /// <summary>
    /// The id becomes the end of the event name, so each mini-game gets an event of its own;
    /// FoodPalaceRecipeStart does the same with the floor.
    /// </summary>
    public void MiniGameStart(string miniGameId) => Send(MINIGAME_START_PREFIX + miniGameId);
    public void ClubWarMatchStart() => Send(CLUBWAR_START);
    public void TournamentMatchStart() => Send(TOURNAMENT_GAMESTARTED);
    public void SuperTableMatchStart() => Send(SUPER_TABLE_START);
    public void FoodPalaceRecipeStart(int floor) => Send(PALACE_RECIPE_START_PREFIX + floor);
    public void CouponFactoryRecipeStart() => Send(COUPON_F_RECIPE);
    public void RewardedAdvWatch() => Send(ADV_RV_START);
    public void GoogleAdvConsentYes() => Send(GOOGLE_ADV_CONSENT_YES);
    /// <summary>
    /// The bounds belong to the higher band: 4.99 is low, 5 and 39.99 are mid, 40 is high. The
    /// exact price travels along as a parameter.
    /// </summary>
    public void PurchasePrice(float price) =>
        Send(price switch { < 5 => PURCHASE_LOW, < 40 => PURCHASE_MID, _ => PURCHASE_HIGH }, (HB_PURCHASE_PRICE, price));
    public void MetaGamePlay(string metaGameType) => Send(METAGAME_PLAY, (METAGAME_TYPE, metaGameType));
    /// <summary>
    /// Does nothing unless an adapter overrides it, so a service hears of paid impressions only by
    /// choice.
    /// </summary>
    public virtual void AdvOnPaidEvent(AdImpression? impressionData) { }
    /// <summary>
    /// Has no default, because adapters differ in whether a failed purchase is reported and in
    /// which price they send.
    /// </summary>
    public abstract void PurchaseFinished(SoldProduct? product, bool completed);

    public void RaceDonation(string ingredientId, int ingredientQuantity, int raceCount) =>
        Send(HB_RACE_DONATION, (HB_INGREDIENT_ID, ingredientId), (HB_INGREDIENT_QUANTITY, ingredientQuantity), (HB_RACE_COUNT, raceCount));

    /// <summary>
    /// The amount passes through Revenue, so an adapter can change its form without overriding this
    /// method.
    /// </summary>
    public void AdvRevenues(string type, double value, string precision, string currency) =>
        Send(ADV_REVENUES, ("af_content_type", type), ("af_revenue", Revenue(value)), (AF_PRECISION, precision), ("af_currency", currency));

    public virtual void CurrenciesChanged(string reason, Currency[]? currencies)
    {
        // Null sends nothing, but an empty array still sends the reason. Each currency becomes a
        // parameter named after its type, so coins and tokens in one change travel in one event.
        if (currencies is not null)
            Send(CURRENCIES_CHANGED,
                [(REASON, reason), .. currencies.Select(currency => (currency.type.ToString(), (object?)currency.value))]);
    }

    public void GameStarted(GameTable? table, string eventType)
    {
        if (table is not null)
            Send(HB_GAME_STARTED, StartSet(table, eventType));
    }

    public void GameEnded(GameTable? table, ZivazoEndMatch? result, int userTeam, int humans, double secondsDuration)
    {
        // Both the table and the match counts are needed; if either is missing, no event goes out,
        // not even one with the duration alone.
        if (table is null || result?.matchResult is not { } counts)
            return;
        Parameter[] resultSet =
            [(USER_REZIVAZOS, counts.rezivazos), (USER_DECLARATIONS, counts.declarations), (USER_CAPOTS, counts.capots),
                (USER_DIX_DE_DERS, counts.dixDeDers)];
        Send(GAME_ENDED, [.. resultSet, .. TableSet(table, humans), (GAME_DURATION, secondsDuration)]);
    }

    public void GameLeft(GameTable? table, int humans)
    {
        if (table is not null)
            Send(GAME_LEFT, TableSet(table, humans));
    }

    public virtual void PurchaseStarted(SoldProduct? product)
    {
        if (product is not null)
            Send(PURCHASE_STARTED, ProductSet(product));
    }

    public virtual void DivisionChanged(int division, int direction)
    {
        // A direction of 0 means no move, and is not reported by default.
        if (direction != 0)
            Send(HB_LEAGUE_CHANGED, (HB_NEW_LEAGUE, division), (HB_DIRECTION, direction));
    }

    protected static Parameter[] ProductSet(SoldProduct product) =>
        [(SKU, product.Id), (PRICE, (double)product.Price), (CURRENCY, product.CurrencyCode)];

    /// <summary>
    /// The last step of the shared milestones. An exception that leaves it ends the round in
    /// AnalyticsWrapper.TellAll, so an adapter that catches its own lets the adapters behind it go
    /// on.
    /// </summary>
    protected abstract void Send(string name, params Parameter[] parameters);

    protected abstract Parameter[] FlowSet(int flow);

    /// <summary>
    /// Returns object so that an override may send text in place of the number.
    /// </summary>
    protected virtual object Revenue(double amount) => amount;

    protected virtual Parameter[] StartSet(GameTable table, string eventType) =>
    [
        (HB_TABLE_NAME, table.DivisionMaterial), (HB_GAME_MODE, eventType), (HB_GAME_VARIANT, table.GameMode),
        (HB_HARD_CURRENCY, table.CoinCost), (HB_SOFT_CURRENCY, table.TokenCost),
    ];

    /// <summary>
    /// Shared by GameEnded and GameLeft, so that both describe a table with the same keys. The
    /// stake and the jackpot are in coins, the fee in tokens.
    /// </summary>
    static Parameter[] TableSet(GameTable table, int humans) =>
    [
        (HUMANS, humans), (BET_TYPE, "Coins"), (BET_VALUE, table.CoinCost), (FEE_TYPE, "Tokens"), (FEE_VALUE, table.TokenCost),
        (JACKPOT_TYPE, "Coins"), (JACKPOT_VALUE, table.CoinJackpot), (TABLE_MATERIAL, table.DivisionMaterial), (GAME_MODE, table.GameMode),
    ];
}
