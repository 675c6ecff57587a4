using Ostrel.Network;
using Ostrel.Service;

namespace Ostrel.Initializer;

/// <summary>
/// Gives a way to the servers to the loaders of resources and pictures, which know of none themselves, and tells services when the network is back.
/// </summary>
public sealed class NetworkInitializer
{
    public NetworkInitializer()
    {
        LodResourceLoaderHelper.Download = (address, file, complete) => DownloadFile.LoadWithCheck(address, file,
            status => complete(status is DownloadFile.DownloadStatus.Complete or DownloadFile.DownloadStatus.NotModified));
        TextureLoader.Fetch = Http.Fetch;
        if (ServiceInitializer.Instance<UpdateManager>() is { } updates)
            InternetChecker.Instance!.InternetAvailableAction += updates.OnInternetAvailable;
    }
}
