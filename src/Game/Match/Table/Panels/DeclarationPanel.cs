using System.Collections;
using Harbinet.Zivazo.Core.DataModel;
using Harbinet.Zivazo.Core.Rules;

namespace ZivazoV2;

/// <summary>Lets the local player choose what to declare, and shows what everybody declares.</summary>
public sealed class DeclarationPanel : DockedPanel
{
    const float ShownTime = 1.8f;

    Routine? later;

    /// <summary>The points of a declaration under the contract of the deal.</summary>
    public Func<Declaration, int> ScoreOf { get; set; } = static declaration => declaration.Score;

    /// <summary>Everything is ticked at first: there is seldom a reason to keep something back.</summary>
    public void Ask(List<CoincheDeclarationsData> proposed, Action<List<CoincheDeclarationsData>> answer)
    {
        var chosen = proposed.ToHashSet();
        Button declare = null!;
        // One low row: the cards already played, which the player may want to see first, stay in sight.
        Open("declarations", 226, Area(
            WideRow(12, [.. proposed.Select(Choice)]).Fill(26, 32, 322, 20),
            Area(
                SunButton("declare".GetLocalization(), () => Answer(() => answer([.. proposed.Where(chosen.Contains)])))
                    .Named("declare").Out<Button>(button => declare = button).Top(94, 20),
                CreamButton("declare_no".GetLocalization(), () => Answer(() => answer([])), size: 34).Named("not-now").Bottom(72, 32)
            ).Fill(702, 0, 26)), headroom: 44);

        Element Choice(CoincheDeclarationsData declaration, int index)
        {
            ChoiceKey key = null!;
            SceneObject check = null!;
            return Key(() => Toggle(declaration, key, check),
                    CardRow.Of(declaration.cards, proposed.Count > 2 ? 84 : 110).At(new Vector2(0.5f, 1), 0, -64),
                    Text(NameOf(declaration), Theme.BodyText, weight: FontWeight.ExtraBold).Bottom(38, 6, 10)
                        .Out<TextLabel>(static label => label.MinSize = 18),
                    Area(Picture("ui/badge-suit"), Icon("glyphs/check", 34, Theme.Gain)).Size(60, 60)
                        .Scaled(0.8f).At(Vector2.One, -18, -16).Do(built => check = built))
                .AsSwitch().Named($"declaration-{index}").Out<ChoiceKey>(it => key = it).Do(_ => key.IsChosen = true);
        }

        void Toggle(CoincheDeclarationsData declaration, ChoiceKey key, SceneObject check)
        {
            if (!chosen.Remove(declaration))
                chosen.Add(declaration);
            key.IsChosen = chosen.Contains(declaration);
            check.SetActive(key.IsChosen);
            declare.Interactable = chosen.Count > 0;
        }
    }

    /// <summary>Nothing to declare: answers in the next frame, never within the call.</summary>
    public void AnswerLater(Action<List<CoincheDeclarationsData>> answer)
    {
        Close();
        later = StartRoutine(NextFrame());

        IEnumerator NextFrame()
        {
            yield return null;
            answer([]);
        }
    }

    /// <summary>Lays the cards open beside the player for a moment, with their name.</summary>
    public IEnumerator Show(PlayerID player, CoincheDeclarationsData declaration)
    {
        var height = Table.Layout.IsLandscape ? 154 : 196;
        var width = MathF.Max(CardRow.Width(declaration.cards.Count, height), 330);
        var shown = Area(
                CardRow.Of(declaration.cards, height),
                Picture("ui/pill-sun").Size(width, 62).At(new Vector2(0.5f, 0), 0, -12)
                    .Containing(Text(NameOf(declaration), 30, Theme.OnSun, FontWeight.ExtraBold).Fill(20, 4, 20, 0)))
            .Size(width, height).Named($"declared-{player}")(Table.Overlay);
        shown.AddComponent<DeclaredPlace>(place => (place.Table, place.Player) = (Table, player));
        return Announcer.ShowBriefly(shown, ShownTime);
    }

    public override void Close()
    {
        later?.Stop();
        later = null;
        base.Close();
    }

    /// <summary>The cards tell what it is; the data's own type is not always filled.</summary>
    string NameOf(CoincheDeclarationsData shown)
    {
        var cards = shown.cards.ConvertAll(GameUtils.GetCardById);
        if (new DeclarationManager().GetPossibleDeclarations(cards, 0, skipNines: false).FirstOrDefault() is not { } declaration)
            return "";
        var key = declaration.DeclarationType switch
        {
            DeclarationType.Third => "declaration_three",
            DeclarationType.Fourth => "declaration_four",
            DeclarationType.Fifth => "declaration_five",
            _ => "declaration_same",
        };
        return $"{key.GetLocalization()}  +{ScoreOf(declaration)}";
    }
}

/// <summary>Keeps declared cards beside their player while the window changes.</summary>
public sealed class DeclaredPlace : WindowFollower
{
    public TableView Table { get; set; } = null!;
    public PlayerID Player { get; set; }

    public override void FindPlace() => RectTransform.AnchoredPosition = Table.Layout.Declared(Player, RectTransform.Width);
}
