Console.WriteLine("Loopline");
