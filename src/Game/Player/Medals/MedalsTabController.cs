using static Harbinet.Players.ProfilePages;

namespace Harbinet.Players;

/// <summary>A row for each season, the current one first, with the place of a bronze, a silver and a gold medal.</summary>
public sealed class MedalsTabController : BaseProfileTab
{
    ScrollRect scroll = null!;

    /// <param name="withInformation">Not inside a popup, which the explanation would replace.</param>
    public static Element Build(bool withInformation) => Driven<MedalsTabController>(tab => Page(
        Title("profile_tab_medals"),
        RoundButton("teal", "glyphs/info", Explain, 76).AtRight(4).Hidden(!withInformation),
        ScrollView(Axis.Vertical, Theme.ButtonGap).Out<ScrollRect>(scroll => tab.scroll = scroll).WithScrollbar(isInMargin: true)));

    public void DeleteMedals() => scroll.Content!.Clear();

    protected override void SetupTabGraphics()
    {
        DeleteMedals();
        // Of several medals of one kind, the largest takes the place.
        var medals = User.GetMedals(yourMedals: User.UserId == ServiceLocator.UserId).Where(static medal => medal.Sprite is not null)
            .OrderByDescending(static medal => medal.Type).ToArray();
        var current = ServiceLocator.SeasonBundle.CurrentSeason;
        for (var ahead = 0; ahead < 4; ahead++)
        {
            var season = (Season)(((int)current + ahead) % 4);
            MedalsContainer.Build().Named($"{season}")(scroll.Content!).GetComponent<MedalsContainer>()!.SetMedals(
            [
                .. Enum.GetValues<MedalMaterialType>().Select(material =>
                    medals.FirstOrDefault(medal => medal.Season == season && medal.Material == material,
                        MedalData.GetDefault(season, material))),
            ]);
        }

        scroll.SettleAtTop(from: 0.75f);
    }

    static void Explain() => ServiceLocator.NavigationSystem.NavigateImmediate(MedalsInfoPopupScene.SceneName, null);
}

/// <summary>The medals of one season.</summary>
public sealed class MedalsContainer : Component
{
    const float TitleWidth = 230;

    readonly List<MedalGraphics> medalGraphics = [];
    TextLabel title = null!;

    public static Element Build() => Driven<MedalsContainer>(static row => Well(
        Text("", 34, weight: FontWeight.ExtraBold, align: TextAlignment.CapitalLeft).Size(TitleWidth - 40, 60)
            .At(new Vector2(0, 0.5f), 32, pivot: new(0, 0.5f)).Out<TextLabel>(label => row.title = label),
        Area([.. Enum.GetValues<MedalMaterialType>().Select(row.Slot)]).Fill(TitleWidth, 12, 20, 12))).Layout(height: 236);

    public void SetMedals(MedalData[] medals)
    {
        title.Text = medals[0].LocalizedSeason;
        foreach (var medal in medals)
            medalGraphics.Find(slot => slot.material == medal.Material)?.SetMedal(medal, Theme.Muted);
    }

    Element Slot(MedalMaterialType material) => Area(
            Picture("medals/empty").Size(140, 168).At(new Vector2(0.5f, 1), 0, -92),
            Text("", Theme.LabelText).Bottom(36, 2))
        .Part(Axis.Horizontal, (int)material, 3, 8).Named($"{material}")
        .Do(built => medalGraphics.Add(new(material, built.GetComponentInChildren<Image>(includeInactive: true)!,
            built.GetComponentInChildren<TextLabel>(includeInactive: true)!, $"medal_slot_{material.ToString().ToLowerInvariant()}")));
}

/// <summary>The place of one medal.</summary>
/// <param name="defaultLocalization">The key of its name while it is empty.</param>
public sealed record MedalGraphics(MedalMaterialType material, Image image, TextLabel nameText, string defaultLocalization)
{
    public void SetMedal(MedalData medal, Color voidTextNameColor)
    {
        image.Sprite = medal.Sprite;
        nameText.Color = medal.Type == MedalType.None ? voidTextNameColor : Theme.Ink;
        nameText.Text =
            medal.LocalizedName.Length > 0 ? medal.FullName : $"{defaultLocalization.GetLocalization()} {medal.RomanNumber}".TrimEnd();
    }
}
