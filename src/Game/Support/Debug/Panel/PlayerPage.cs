/*
 * Lays out two tabs: one for the developer's own account, one for matches, videos and odds. Both
 * Build methods return a flat list in display order, in which each Tool creates a component and
 * connects it to its rows while they are built. The pages hold no game logic beyond a few starting
 * values; the buttons call straight into the components.
 */
using static Harbinet.Support.AdminLook;

namespace Harbinet.Support;

/// <summary>What a developer changes about the own account.</summary>
static class PlayerPage
{
    /// <summary>
    /// The tool for balances names no operation for itself. Its entries and its last button each
    /// name their own, so a server with only some of them shows just those rows. These names have
    /// to match what AdminUserValueSettings sends or calls: the coins row asks for "SetCoins", the
    /// operation that its button sends.
    /// </summary>
    public static Element[] Build() =>
    [
        Heading("Add to my balances, or take with a minus"),
        Tool<AdminUserValueSettings>(static values =>
        [
            Entry("coins", "Add", values.SetCoins, field => values.coinField = field, "SetCoins"),
            Entry("tokens", "Add", values.SetToken, field => values.tokenField = field, "SetTokens"),
            Entry("pass points", "Add", values.SetMonthlyPoints, field => values.monthlyPointsField = field, "MonthlyPassPoints"),
            Entry("coupons", "Add", values.SetCoupons, field => values.couponField = field, "Coupons"),
            DropDownList().Out<DropDown>(list => values.ingredientDropdown = list),
            Entry("ingredients", "Add", values.SetIngredients, field => values.ingredientField = field, "Ingredient"),
            Entry("grade", "Set", values.SetGrade, field => values.gradeInputField = field, "Debug_SetLeagueByDeveloper"),
            Press("Complete the adventure's mission", values.SetAdventureMissionComplete, "CompleteAdventureMission"),
        ]),
        Heading("Features"),
        Tool<OpenEventsInDev>(static tool => [Press("Open all features for me", tool.OpenEvents)], "Debug_OpenEventsInDev"),
        Tool<SetChestPoints>(
            static tool => [Entry("victories for the club's chest", "Add", tool.SetClubChestPoints, field => tool.inputfield = field)],
            "Test_PostClubChestScoreRpc"),
        Tool<StartProductionButton>(static tool => [Press("Cook on the first floor", tool.StartProduction)]),
        Tool<TestRedeem>(static tool =>
        {
            // Set while the rows are built, so the rewards are there before the button can be
            // pressed: 500 coins and 3 tokens.
            tool.rewards = [new() { id = "currency.coins", amount = 500 }, new() { id = "currency.tokens", amount = 3 }];
            return [Press("Open an empty chest", tool.OnClick)];
        }),
    ];
}

/// <summary>Matches without opponents, and the advertisements after them.</summary>
static class MatchPage
{
    /// <summary>
    /// Starting and ending a match each have a line of their own, handed to the component for its
    /// result. The switch for videos takes its position from the stored preference as the page is
    /// built: 1 shows as on, any other number as off.
    /// </summary>
    public static Element[] Build() =>
    [
        Heading("The test match, on any server but the live one"),
        Tool<StartDebugMatch>(static tool => [Press("Play the test match", tool.OnButtonClick)], "DebugMatch_Get"),
        Heading("A match without playing"),
        Tool<TestMatchSimulation>(static match =>
        [
            DropDownList().Named("table").Out<DropDown>(list => match.dropdownTable = list),
            DropDownList().Named("outcome").Out<DropDown>(list => match.dropdownOutcome = list),
            Field("stake", field => match.multiplier = field),
            Press("Start match", match.StartMatch),
            Line(label => match.startMatchResult = label),
            Press("End match", match.EndMatch),
            Line(label => match.endMatchResult = label),
        ]),
        Heading("Videos"),
        Tool<SkipVideo>(static skip => [Flag(
            "Skip videos for testing", Preferences.GetInt(SkipVideo.Key) == 1, skip.SetDebugInterface, toggle => skip.toggle = toggle)]),
        Tool<TestAdMediationSuite>(static ads =>
        [
            Press("Play a clip", ads.LaunchTestSuite),
            Press("Check the placements", ads.LaunchValidation),
            Press("Start with the test suite next time, and quit", ads.EnableTestSuite),
        ]),
        Heading("The odds of red or black"),
        Tool<BorTestSceneController>(static odds =>
        {
            // Still null here, and assigned when the Line below is built. The Finished handler
            // captures the variable, so it sees the label that is there by the time it runs.
            TextLabel found = null!;
            // The button's text names the same number, so the two have to be changed together.
            odds.numTests = 200;
            // Writes the results on one line with three spaces between them: A with 97 and B with
            // 103 reads "A: 97   B: 103".
            odds.Finished += () => found.Text = string.Join("   ", odds.results.Select(static entry => $"{entry.Key}: {entry.Value}"));
            return [Press("Play 200 games by itself", odds.Begin), Line(label => found = label)];
        }),
    ];
}
