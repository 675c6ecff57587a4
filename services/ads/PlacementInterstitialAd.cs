/*
 * Adds only a type name of its own for logs.
 */
namespace Ostrel.Service.Ads;

public sealed class PlacementInterstitialAd(string adUnit) : NetworkInterstitialAd(adUnit);
