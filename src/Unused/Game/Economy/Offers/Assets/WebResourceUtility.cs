namespace Harbinet.Store.OfferTool.AssetLoaders;

public static class WebResourceUtility
{
    public static async Task<bool> DoesFileExist(string url)
    {
        using var request = new WebRequest("HEAD", url);
        await request.ToTask();
        return request.StatusCode == 200;
    }
}
