using Ostrel.Service.NewsFeed;
using Ostrel.Sky;

namespace Ostrel.NoctovaPro;

public delegate void NewsSelectedHandler(NewsFeedItem newsFeedItem);
