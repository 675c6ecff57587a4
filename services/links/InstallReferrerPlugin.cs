namespace Ostrel.Service.Links;

/// <summary>Asks the store which link led to the installation. A desktop's program came from no store, and says so at once.</summary>
public sealed class InstallReferrerPlugin
{
    public delegate void InstallReferrerReceivedEventHandler(string url, long clickTime, long installTime, bool experienceLaunch);
    public delegate void ErrorEventHandler(ErrorCode errorCode);

    public event InstallReferrerReceivedEventHandler? InstallReferrerReceived;
    public event ErrorEventHandler? Error;

    public enum ErrorCode { WrongResponse = 0, APIUnavailable = 1, ServiceUnavailable = 2 }

    public void Request() => Error?.Invoke(ErrorCode.APIUnavailable);

    /// <summary>Where a store's answer would come in.</summary>
    public void Accept(string url, long clickTime, long installTime, bool experienceLaunch) =>
        InstallReferrerReceived?.Invoke(url, clickTime, installTime, experienceLaunch);
}
