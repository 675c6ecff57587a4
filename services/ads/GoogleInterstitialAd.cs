/*
 * Inherits all its behaviour; its type name marks it in logs.
 */
namespace Ostrel.Service.Ads;

public sealed class GoogleInterstitialAd(string adUnit) : NetworkInterstitialAd(adUnit);
