namespace Harbinet.NewHome.RedeemChestPanel;

/// <summary>Several chests in a row.</summary>
public sealed record ChestV2ContextList(List<ChestV2Context> consecutiveChestDataList) : ISceneContext;
