namespace Harbinet.Restaurant;

/// <summary>Gives a large figure something to do now and then. Its states carry life-cycle events.</summary>
public sealed class ChefAnimatorController : Component
{
    const string Breath = "Breath", Buy = "Buy", Whistle = "WHISTLE";

    public Animator chefAnimator = null!;

    /// <summary>The figure whistles for a customer.</summary>
    public void SetBuyAnimation() => chefAnimator.Play(Whistle);

    protected override void OnStart()
    {
        foreach (var state in chefAnimator.GetBehaviours<StateMachineBehaviourLifeCycleEvents>())
            state.EnterEvent.AddListener(_ => Choose(Chance.Shared.NextSingle()));
    }

    void Choose(float drawn)
    {
        if (drawn > 0.5f)
            chefAnimator.SetTrigger(drawn > 0.75f ? Breath : Buy);
    }
}
