using Harbinet.Players;
using static Harbinet.Players.PlayerParts;

namespace Harbinet.Club;

/// <summary>The lowest table that a player must have opened to join.</summary>
public sealed class ClubDivisionChooser : Component
{
    public DivisionCockadeFiller shield = null!;

    int skill;

    static TableConfig[] Tables => [.. ServiceLocator.GameTableCollection.NumberedTables];

    /// <summary>Counted from 1; beyond either end it goes on at the other.</summary>
    public int Skill
    {
        get => skill;
        set
        {
            var count = Tables.Length;
            skill = Math.Clamp(value <= 0 ? count : value > count ? 1 : value, 0, count);
            Show();
        }
    }

    public static Element Build() => Driven<ClubDivisionChooser>(static chooser => Choosers.Picker(
        "club_min_table_unlocked_title", () => chooser.Skill--, () => chooser.Skill++,
        RankShield(118).At(new Vector2(0.5f), 0, 6).Out<DivisionCockadeFiller>(shield => chooser.shield = shield))).Named("lowest table");

    void Show()
    {
        if (Tables.ElementAtOrDefault(skill - 1) is not { } table)
            return;
        var material = new GameTable(table).DivisionMaterial;
        shield.SetGraphics(ServiceLocator.DivisionsConfig.GetRankingGraphics(material));
        shield.number.SceneObject.SetActive(true);
        shield.number.Text = table.tableHeaderText ?? "";
        Choosers.Pop(shield.Transform, 0.15f);
    }
}

/// <summary>Whether players join at once or ask first.</summary>
public sealed class ClubTypeChooser : Component
{
    public Image icon = null!;
    public TextLabel text = null!;

    bool isPublic = true;

    public bool IsPublic
    {
        get => isPublic;
        set
        {
            isPublic = value;
            text.Text = (value ? "club_type_public" : "club_type_private").GetLocalization();
            icon.Sprite = Sprites.Get(value ? "clubs/open" : "clubs/private");
            Choosers.Pop(icon.Transform, 0.1f);
        }
    }

    public static Element Build() => Driven<ClubTypeChooser>(static chooser => Choosers.Picker(
        "club_type_caption", chooser.Flip, chooser.Flip,
        Icon("clubs/open", 92).At(new Vector2(0.5f), 0, 20).Out<Image>(image => chooser.icon = image),
        Text("", 28, weight: FontWeight.ExtraBold).Bottom(38, 14).Out<TextLabel>(label => chooser.text = label)))
        .Do(static built =>
        {
            foreach (var arrow in built.GetComponentsInChildren<Button>(includeInactive: true))
                arrow.IsSwitch = true;
        }).Named("who may join");

    void Flip() => IsPublic = !isPublic;
}

static class Choosers
{
    /// <summary>A value between two arrows.</summary>
    public static Element Picker(string caption, Action left, Action right, params Element[] face) => Area(
        Text(caption.GetLocalization(), 26, Theme.Muted, FontWeight.ExtraBold).Top(38),
        Well(
            Area(face).Fill(80, 0, 80, 0),
            RoundButton("cream", "glyphs/back", left, 76).Named("left").At(new Vector2(0, 0.5f), 50, -2),
            RoundButton("cream", "glyphs/back", right, 76).Mirrored().Named("right").At(new Vector2(1, 0.5f), -50, -2)).Fill(top: 44));

    public static void Pop(Transform picture, float by)
    {
        Tweens.Kill(picture);
        picture.LocalScale = Vector3.One;
        picture.TweenPunchScale(new Vector3(by, by, 0), 0.2, vibrations: 0, elasticity: 0);
    }
}
