namespace Ostrel.Service.Ads;

/// <summary>Somebody who has ads to show. The program comes without one. All answers arrive on the main thread.</summary>
public interface IAdNetwork
{
    /// <summary>Asks the user, if they haven't been asked, and begins. The answer says whether ads may be requested.</summary>
    void Begin(Action<bool> answer);

    /// <param name="adUnit">The network's name for the place.</param>
    /// <param name="answer">Null when an ad is ready, else why there is none.</param>
    void Load(string adUnit, Action<string?> answer);
    void Show(string adUnit, Action opened, Action closed);
    void Forget(string adUnit);
}
