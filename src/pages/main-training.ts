// The training programmes, in load order. Their shared intake draws the question pages of all four.
import '../training/frame/record/personal-answers.ts'
import '../training/home/screens/home-programme.ts'
import '../training/gym/screens/gym-programme.ts'
import '../training/corrective/screens/corrective-programme.ts'
import '../training/core/screens/core-programme.ts'
import '../training/intake/screens/intake.ts'
import '../training/frame/record/today.ts'
