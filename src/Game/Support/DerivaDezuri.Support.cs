using Harbinet.Support;

namespace Zivazo;

public sealed partial class DerivaDezuri
{
    public SupportConfig support = new();

    /// <summary>The help desk's questions and answers, in their order.</summary>
    public FaqSection[] faqs = [];

    public RateUsV2Config rateUsV2Config = new();

    public RateUsConfig? rateUsConfig;
}
