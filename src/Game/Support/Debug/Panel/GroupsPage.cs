/*
 * Lays out the groups tab as three tools: segments of a feature, audiences, and experiment groups.
 * Each Tool makes its component and passes it to a lambda that returns the rows. While these are
 * built, their callbacks store the fields, lists and toggles in the component, whose methods the
 * buttons call. The rows of a tool are hidden together if the server lacks the operation named at
 * its end, while the heading above stays.
 */
using static Harbinet.Support.AdminLook;

namespace Harbinet.Support;

/// <summary>How the server sees the developer: segments, audiences, and the group in an experiment.</summary>
static class GroupsPage
{
    public static Element[] Build() =>
    [
        Heading("Segments of a feature"),
        Tool<ChangeSegmentation>(static tool =>
        [
            DropDownList().Named("feature").Out<DropDown>(list => tool.featureDropDown = list),
            Pair(Field("user value", field => tool.userValueSegmentText = field),
                Field("average bet", field => tool.averageBetSegmentText = field)),
            Pair(Field("tokens spent", field => tool.tokensSpentSegmentText = field),
                Field("average games", field => tool.averageGamesSegmentText = field)),
            Pair(Field("coins spent", field => tool.coinsSpentSegmentText = field),
                Field("average bet, coins", field => tool.averageBetSegmentCoinsText = field)),
            Pair(Field("tokens a day", field => tool.tokensSpentText = field), Field("coins a day", field => tool.coinsSpentText = field)),
            Press("Set segments", tool.OnButtonClick),
        ], "Debug_SetSegmentation"),

        Heading("My audiences"),
        Tool<TestAudiences>(static tool =>
        [
            Column(8).Named("audiences").Do(list => tool.audiencesContainer = list.Transform),
            Press("Add an audience", tool.AddAudience),
            Press("Set audiences", tool.SetAudience),
        ], "Debug_SetUserAudiences"),

        Heading("My group in an experiment"),
        Tool<ABTestController>(static tool =>
        [
            DropDownList().Named("experiment").Out<DropDown>(list => tool.ExperimentList = list),
            WideRow(12, Group("control", toggle => tool.control = toggle), Group("active", toggle => tool.active = toggle),
                Group("other", toggle => tool.other = toggle)).Layout(height: 92).With<ToggleGroup>().Do(static row =>
            {
                // Linked here because Group builds its switch without knowing the row. Inactive
                // ones are included, since the settings are still hidden while they are built.
                foreach (var toggle in row.GetComponentsInChildren<Toggle>(includeInactive: true))
                    toggle.Group = row.GetComponent<ToggleGroup>();
            }),
            Field("another group", field => tool.otherInputField = field),
            Press("Set group and restart", tool.Set),
        ], "Debug_SetExperimentGroup"),
    ];

    /// <summary>
    /// Gives both parts one row of touch height, for fields without a button of their own.
    /// </summary>
    static Element Pair(Element one, Element other) => WideRow(12, one, other).Layout(height: Theme.TouchTarget);

    static Element Group(string name, Action<Toggle> take)
    {
        // The press handler captures this variable, not its value, so it finds the switch that is
        // assigned during building.
        Toggle toggle = null!;
        // Pressing anywhere in the area turns the switch on and never off, so pressing the chosen
        // group again keeps it. The switch's own handler is empty because ABTestController adds
        // its listeners in OnStart.
        return Area(
                Switch(false, static _ => { }).At(new(0, 0.5f), 70).Out<Toggle>(built => take(toggle = built)),
                Text(name, Theme.BodyText, align: TextAlignment.CapitalLeft).Fill(150))
            .Pressable(() => toggle.IsOn = true).Named(name);
    }
}
