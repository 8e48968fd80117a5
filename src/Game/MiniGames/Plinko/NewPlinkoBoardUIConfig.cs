namespace Harbinet.MiniGames;

/// <param name="chestRedeemIndex">The league of the chest that completing the board opens.</param>
public readonly record struct PlinkoBoardConfig(int boardIndex, int chestRedeemIndex, Sprite? background, Sprite? chest);

/// <summary>Each board is at a place of its own.</summary>
public sealed class NewPlinkoBoardUIConfig
{
    static readonly string[] Places = ["palm-cove", "old-harbour", "lavender-hill", "lantern-court", "dune-camp"];
    static readonly string[] Chests = ["wood", "bronze", "silver", "gold", "sapphire"];

    public PlinkoBoardConfig[] boardConfigs = [.. Places.Select(static (place, board) =>
        new PlinkoBoardConfig(board, board, Sprites.Get($"table/place-{place}"), Sprites.Get($"chests/{Chests[board]}")))];

    public Sprite? GetBoardChest(int board) => Of(board).chest;

    public Sprite? GetBoardBackground(int board) => Of(board).background;

    public int GetChestRedeemIndex(int board) => Of(board).chestRedeemIndex;

    PlinkoBoardConfig Of(int board) => Array.Find(boardConfigs, config => config.boardIndex == board);
}
