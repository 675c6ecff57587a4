using Ostrel.Service.NewsFeed;

namespace Ostrel.NoctovaPro;

public delegate void NewsSelectedHandler(NewsFeedItem newsFeedItem);
