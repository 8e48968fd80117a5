using Harbinet.Sorvel.Purchasing;

namespace Harbinet.Store.Backend;

/// <summary>Shows a kind of reward for which a picture and a number aren't enough.</summary>
public abstract class PrizeTemplate : Component
{
    public float scaleModifer = 1;
    public Vector2 offsetModifer;
    public bool canDisplayQuantity;

    /// <summary>Builds the one that is shown. The one in a list only tells what it can show.</summary>
    public Element view = null!;

    public virtual float ScaleModifer => scaleModifer;

    public virtual Vector2 OffsetModifer => offsetModifer;

    /// <summary>The visualizer then hides its own.</summary>
    public virtual bool CanDisplayQuantity => canDisplayQuantity;

    public abstract bool IsVisualizable(string id);

    public abstract void SetData(PurchasableInstance? purchasable, BaseAmount amount);
}

/// <summary>The first that can show a reward gets it.</summary>
public sealed class GenericTemplateConfig : GenericDataConfig<PrizeTemplate>;
