// The training programmes, in load order.
import '../training/home/screens/home-programme.ts'
import '../training/gym/screens/gym-programme.ts'
