using System.Numerics;
using Harbinet.App;
using Harbinet.Economy;
using Harbinet.Engine;
using Harbinet.Home;
using Harbinet.Ui.Kit;
using static Harbinet.Ui.Kit.Kit;

namespace Zivazo;

public enum SpecialEventStatus
{
    Playable = 0,
    PreVisible = 1,
    ConcludedButRedeemable = 2,
    NotAvailable = 3,
}

public enum ZivazoEventType
{
    HorseRaceSpecialIngredient = 6,
}

/// <summary>A timed event of the home. It lives on a root object of "HomePanel".</summary>
public abstract class BaseSpecialEvent : Component
{
    public abstract ZivazoEventType EventType { get; }

    /// <summary>What the event adds to this table's prize, if anything.</summary>
    public abstract TableSpecialReward? GetSpecialRewardForTable(GameTable table);

    public virtual bool IsAvailable => false;

    public virtual bool IsPlayable => false;

    /// <summary>The sign by which the choice of stake tells that it multiplies this event's reward too.</summary>
    public virtual ChooseTableMultiplyIconData? GetChooseTableMultiplyIconData(GameTable table) => null;
}

/// <summary>An event's reward on a table's card.</summary>
public sealed class EventRewardButton : Component
{
    public BoosterAttractor? HayAttractor => null;

    public static Element Build() => Area(
        Icon("icons/gift", 72).At(new Vector2(0.5f), 0, 12),
        WhiteText("", Theme.LabelText, shadow: Theme.Night).Bottom(30)).Layout(84, 96).Pressable().With<EventRewardButton>();

    public void Initialize(TableSpecialReward reward, GameTable table, ZivazoEventType eventType, GameEvent<string, long> hayBooster)
    {
        Transform.GetChild(0).GetComponent<Image>()!.Sprite = reward.Sprite;
        GetComponentInChildren<TextLabel>()!.Text = reward.Amount;
        GetComponent<Button>()!.OnClick.AddListener(() => reward.NavigationAction?.Invoke(table));
    }
}
